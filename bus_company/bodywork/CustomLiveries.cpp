#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "vehicles/parts/OwnPicture.h"

#include <algorithm>

int CorvaLivery::CustomForModel(const std::string& model) {
    if (!CorvaSim::I) return CustomModel;
    const auto& models = CorvaSim::I->D->busModels;
    const auto found = std::ranges::find(models, model, &BusModelDef::id);
    return CustomModel + (found == models.end() ? 0 : int(found - models.begin()));
}

int CorvaLivery::ModelLiveryFor(const CorvaSave& save, const std::string& model) {
    const int livery = CustomForModel(model);
    const bool worn = std::ranges::any_of(save.buses,
        [&](const BusState& bus) { return bus.model == model && bus.livery == livery; });
    return worn && HasFile(livery) ? livery : FollowFleet;
}

// Each company has its own. In the menu, where none runs, it is the one that was painted last.
std::string CorvaLivery::CustomFileFor(int livery) {
    std::string name = "corva_custom_livery_";
    if (livery == CustomPreview) return Files::InData(name + "preview.png");
    name += std::to_string(CorvaSim::I ? CorvaSim::I->S.modTag : company);
    if (IsModelCustom(livery))
        name += "_model_" + std::to_string(livery - CustomModel);
    else if (livery != Custom)
        name += "_" + std::to_string(livery - CustomBus);
    return Files::InData(name + ".png");
}

// All companies once shared the fleet's picture. Nobody writes that file any more, but a company
// without a newer one still wears it.
std::string CorvaLivery::WornFile(int livery) {
    std::string own = CustomFileFor(livery);
    if (livery != Custom || Files::Exists(own)) return own;
    return Files::InData("corva_custom_livery.png");
}

bool CorvaLivery::HasFile(int livery) {
    return Files::Exists(WornFile(livery));
}

std::string CorvaLivery::StoreCustom(const std::string& path, const std::string& file) {
    std::string bytes, error;
    if (!Files::Read(path, bytes, &error)) return error;
    const OwnPicture own = OwnPicture::Of(std::move(bytes));
    // TX
    if (own.picture.Empty()) return "Image could not be read";
    if (own.picture.width != own.picture.height)
        // TX
        return "Livery image must be square (use the bus livery template)";
    Files::Write(file, own.file, &error);
    return error;
}

std::string CorvaLivery::CommitPreview(int livery) {
    std::string error;
    if (!Files::Copy(CustomFileFor(CustomPreview), CustomFileFor(livery), &error)) return error;
    // What is on the graphics card already need not be read again.
    std::swap(Picture(livery), Picture(CustomPreview));
    Picture(livery).written = Files::LastWrite(CustomFileFor(livery));
    Picture(CustomPreview).written = 0;
    return {};
}

void CorvaLivery::DeleteCustom(int livery) {
    std::string error;
    if (!Files::Delete(CustomFileFor(livery), &error))
        Log::Warning("[Corva] " + CustomFileFor(livery) + ": " + error);
}
