#pragma once

#include "bus_company/bodywork/LiveryPicture.h"
#include "bus_company/sim/records/CorvaSave.h"

// The paint schemes of the company's buses. A save knows them by these numbers: from 0 on they are
// those that come with the game, from 1000 on pictures of the player's own.
class CorvaLivery {
public:
    static constexpr int FollowFleet = -2, Default = -1;
    static constexpr int DefaultLivery = 29;  // what a new company wears
    static constexpr int Custom = 1000, CustomPreview = 1001, CustomBus = 2000,
                         CustomModel = 900'000;

    // Filled in by whoever draws them.
    struct Scheme {
        std::string name;
        // Of the company's name on it.
        Colour onFlank{1, 1, 1, 1}, onNose{1, 1, 1, 1};
        std::string font;
        bool slanted = false;
    };
    static inline std::vector<Scheme> Schemes;
    static inline std::function<PictureData(const std::string& name, int width)> Draw;

    static int Count() { return int(Schemes.size()); }
    static bool IsCustom(int livery) { return livery >= Custom; }
    static bool IsModelCustom(int livery) { return livery >= CustomModel; }
    static int Effective(const CorvaSave& save, const BusState& bus);
    static bool GlassCustom(const CorvaSave& save, const BusState& bus);  // it covers the windows

    // Paints a bus that has been placed, and writes on it.
    static void Apply(Object& bus, const CorvaSave& save, const BusState& record);
    static void WriteCompany(Object& bus, const CorvaSave& save, int livery);

    // ---- CustomLiveries.cpp: pictures of the player's own ----
    static int CustomFor(int busUid) { return CustomBus + busUid; }
    static int CustomForModel(const std::string& model);
    static int ModelLiveryFor(const CorvaSave& save, const std::string& model);  // of a new bus
    static std::string CustomFileFor(int livery);
    static bool HasFile(int livery);

    // Makes a picture the one of that livery. Answers why not, in English, or nothing. The old one
    // stays until the new one is safe on the disk.
    static std::string ImportCustom(const std::string& path, int livery) {
        return StoreCustom(path, CustomFileFor(livery));
    }
    static std::string StoreCustom(const std::string& path, const std::string& file);  // any thread
    static std::string CommitPreview(int livery);  // what was only tried on
    static void DeleteCustom(int livery);

    // ---- Pictures on the graphics card ----
    static LiveryPicture& Picture(int livery);
    static std::function<PictureData()> MakerOf(int livery);  // draws or reads it, on any thread
    static void Finish(int livery, LiveryPicture::Drawn drawn);
    static bool AmongNearest(const LiveryPicture& picture);  // those are shown whole
    static void ShrinkIdle();                                // all others
    static void Trim(const CorvaSave& save);                 // of those that no bus wears

private:
    static const Scheme& SchemeOf(int livery);
    static std::map<int, LiveryPicture>& Pictures();
    static void ReadAgainIfChanged(int livery);
    static std::string WornFile(int livery);
    static void ShowCompany(const CorvaSave& save);
    static void Forget(const std::function<bool(int livery)>& unneeded);
    static inline int company = 0;  // the modTag of the one whose buses are painted
};
