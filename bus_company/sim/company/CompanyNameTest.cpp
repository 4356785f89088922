/*
 * Checks the two forms of a company name, with and without its prefix, and then a renaming from
 * the typed text to the save and the report.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(CompanyName, LeavesThePrefixOffTheBuses) {
    struct Case {
        const char* company;
        const char* trade;
    };
    // One prefix is taken off, so "PO PO Jaya" keeps its second. If nothing would remain, as with
    // "PO. ", the trimmed name comes back.
    const Case cases[] = {
        {"PO Jaya", "Jaya"},
        {"  p.o. jaya abadi ", "jaya abadi"},
        {"P. O.Jaya", "Jaya"},
        {"PO PO Jaya", "PO Jaya"},
        {"PORTAL TRANS", "PORTAL TRANS"},
        {"Sumber PO", "Sumber PO"},
        {"PO. ", "PO."},
        {"", ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(CorvaSim::TradeName(c.company), c.trade) << c.company;
}

TEST(CompanyName, IsWrittenInOneWay) {
    struct Case {
        const char* typed;
        const char* name;
    };
    // 27 characters leave 24 behind "PO ". In the last case the 27th is a space, which is trimmed
    // away.
    const Case cases[] = {
        {"  jaya   abadi ", "PO JAYA ABADI"},
        {"p.o. jaya", "P.O. JAYA"},
        {"portal", "PO PORTAL"},
        {"PO.", ""},
        {" po ", ""},
        {"", ""},
        {"abcdefghijklmnopqrstuvwxyzabcdefghijklmn", "PO ABCDEFGHIJKLMNOPQRSTUVWX"},
        {"abcdefghijklmnopqrstuvw xyz", "PO ABCDEFGHIJKLMNOPQRSTUVW"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(CorvaSim::NormalizeCompanyName(c.typed), c.name) << c.typed;
}

TEST_F(TestCompany, CanBeRenamed) {
    std::vector<std::string> shown;
    CorvaSim::Ports.Renamed = [&](const std::string& old, const std::string& now) {
        shown = {old, now};
        // The renaming must succeed even so.
        throw std::runtime_error("a sign fell off");
    };
    // "x" has too short a trade name, and " po  jaya " is the present name once normalized.
    for (const char* refused : {"", "po", "x", " po  jaya "})
        EXPECT_FALSE(sim.RenameCompany(refused)) << refused;
    EXPECT_TRUE(sim.RenameCompany("Abadi"));
    EXPECT_THAT(shown, ElementsAre("PO JAYA", "PO ABADI"));
    EXPECT_EQ(CorvaSim::Peek()->companyName, "PO ABADI");
    EXPECT_THAT(reports, ElementsAre("corva_rename: PO ABADI"));
}

}  // namespace
