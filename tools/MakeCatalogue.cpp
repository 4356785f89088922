// The program behind tools/make-catalogue, which says where the file goes.
#include "engine/base/Files.h"
#include "tools/catalogue/Catalogue.h"
#include "tools/catalogue/Faults.h"

#include <cstdio>

int main(int, char** arguments) {
    const std::vector<std::string> faults = FaultsOf(MakeCatalogue());
    for (const std::string& fault : faults)
        std::fprintf(stderr, "%s\n", fault.c_str());
    if (!faults.empty()) return 1;

    std::string error;
    if (Files::Write(arguments[1], CatalogueText(), &error)) return 0;
    std::fprintf(stderr, "%s\n", error.c_str());
    return 2;
}
