#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/pictures/Shrink.h"

#include <algorithm>

namespace {

constexpr std::string_view PngBegins = "\x89PNG";

int MaxCustomSize() {
    constexpr int SmallMemory = 4600;  // MB
    const int memory = Device::Now().memoryMb;
    return memory > 0 && memory <= SmallMemory ? 1024 : 2048;
}

PictureData Decoded(const std::string& file) {
    return ReadPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
}

bool WriteAsPng(const PictureData& picture, const std::string& path, std::string& error) {
    const std::vector<uint8_t> png = WritePng(picture);
    return Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()}, &error);
}

}  // namespace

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

// Each company has its own, but for the one of the whole fleet.
std::string CorvaLivery::CustomFileFor(int livery) {
    std::string name = "corva_custom_livery";
    if (livery == CustomPreview) {
        name += "_preview";
    } else if (livery != Custom) {
        name += "_" + std::to_string(CorvaSim::I ? CorvaSim::I->S.modTag : 0);
        name += IsModelCustom(livery) ? "_model_" + std::to_string(livery - CustomModel)
                                      : "_" + std::to_string(livery - CustomBus);
    }
    return Files::InData(name + ".png");
}

bool CorvaLivery::HasFile(int livery) {
    return Files::Exists(CustomFileFor(livery));
}

std::string CorvaLivery::StoreCustom(const std::string& path, const std::string& file) {
    std::string bytes, error;
    if (!Files::Read(path, bytes, &error)) return error;
    const PictureData picture = Decoded(bytes);
    // TX
    if (picture.Empty()) return "Image could not be read";
    if (picture.width != picture.height)
        // TX
        return "Livery image must be square (use the bus livery template)";
    const int most = MaxCustomSize();
    if (picture.width > most)
        WriteAsPng(Shrunk(picture, most, most), file, error);
    else
        Files::Write(file, bytes, &error);
    return error;
}

// One that came from a larger machine, or is no PNG, is made fit for this one.
PictureData CorvaLivery::ReadCustom(const std::string& file) {
    std::string bytes, error;
    Files::Read(file, bytes);
    PictureData picture = Decoded(bytes);
    const int side = std::min(picture.width, MaxCustomSize());
    if (picture.Empty() || (side == picture.width && bytes.starts_with(PngBegins))) return picture;
    picture = Shrunk(picture, side, side);
    if (!WriteAsPng(picture, file, error))
        Log::Warning("[Corva] livery custom tidak bisa ditulis ulang: " + error);
    return picture;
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
