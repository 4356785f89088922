/*
 * Lets the player pick a picture, puts it on the truck as a trial and offers it for sale.
 * GetLivery waits for the dialog, has the file read in the background, clears the last attempt
 * through Enter and then sets picked, liveryPreview and offered together. A square picture is worn
 * at once, and Wanted makes a purchase of it; anything else goes to Refuse, which opens a window
 * with the reason. The picked file stays in memory until the purchase is prepared, and only then
 * is it written to disk.
 */
#include "driving/menu/OwnLivery.h"

#include "app/motion/UIAnimator.h"
#include "app/sound/SoundManager.h"
#include "driving/menu/Prices.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"
#include "engine/device/Gallery.h"
#include "vehicles/parts/LiveryTemplate.h"
#include "vehicles/parts/OwnPicture.h"
#include "vehicles/parts/VehicleKeys.h"

namespace {

// Vehicle 3 with ".png" gives CustomLivery_3.png in the data folder, so a vehicle has one file for
// each ending and a later picture takes the place of the earlier.
std::string FileFor(int vehicle, const char* ending) {
    return Files::InData("CustomLivery_" + Digits(vehicle) + ending);
}

// Runs on a background thread, so it works on the path alone and touches nothing of the shop.
OwnPicture ReadPictureFile(const std::string& path) {
    std::string file;
    Files::Read(path, file);
    return OwnPicture::Of(std::move(file));
}

}  // namespace

// Ends whatever is being tried. The reveal stops first, since it writes into the window that is
// closed next. The truck gets its saved look back before the preview is destroyed, or it would
// wear a texture that is gone. Picking goes on, because GetLivery itself calls this and would
// otherwise stop itself.
void OwnLivery::Enter() {
    Stop(reveal);
    offered = false;
    CloseModal();
    Vehicle().LoadVariants();
    if (liveryPreview) liveryPreview->Destroy();
    picked.reset();
}

// The file dialog closes as well.
void OwnLivery::Leave() {
    // Before Enter, so that no picture can arrive once all is put back.
    Stop(picking);
    Enter();
}

void OwnLivery::Fill(Box& panel) {
    constexpr float High = 58;
    // The top is counted downwards from the upper edge of the panel. With a height of 58 and a gap
    // of 8 the three buttons begin at 0, 66 and 132.
    const auto button = [&](const char* name, std::string label, float top, Colour colour,
                            std::function<void()> action) {
        return Ref(&Btn(panel, std::move(label), {{0, 1}, {1, 1}, {0, -top - High}, {0, -top}},
            {.name = name, .color = colour}, std::move(action)));
    };
    button("PickPicture", TX::T("CHOOSE A PICTURE"), 0, Gold, [this] {
        SoundManager::playClick();
        // While a dialog is open, another click starts nothing.
        if (!picking.Running()) picking = Start(GetLivery());
    });
    // It has no action of its own: LetReset is given the button together with the key of the
    // livery.
    LetReset(*button("ResetLivery", TX::T("RESET"), High + 8, Field, {}),
        VehicleKeys::Livery(Vehicle().VehicleID));
    button("SaveTemplate", TX::T("SAVE TEMPLATE"), 2 * (High + 8), Field, [this] {
        SoundManager::playClick();
        if (!saving.Running()) saving = Start(SaveTemplate());
    });

    // What the truck wears now, whoever has drawn it.
    Box& frame = Area(panel, "Worn", {{0, 0}, {1, 1}, {0, 44}, {0, -3 * High - 28}}, Field);
    // Half the edge of the square, with 8 left free around it: a frame of 300 by 200 gives 92, so
    // a picture of 184.
    const float side = std::min(frame.Width(), frame.Height()) / 2 - 8;
    auto& worn = Area(frame, "Picture", {float2(0.5f), float2(0.5f), float2(-side), float2(side)})
                     .Owner()
                     .Add<RawImage>();
    // Taken from the body itself, so it shows a picture on trial as well as a saved one, but only
    // as of this Fill. Hence the Redraw after each change.
    worn.texture = Vehicle().materialBody->GetTexture("_BaseMap");
    worn.takesTouches = false;
    told = Words(panel, TX::T("A square picture: its lower half is the side of the truck"),
        {{0, 0}, {1, 0}, {4, 0}, {-4, 40}}, {.font = 16, .color = Quiet, .align = Align::Centre});
}

Routine OwnLivery::SaveTemplate() {
    const std::string truck = Vehicle().Owner().name;
    const SavedPicture saved = co_await Gallery::Save(
        DrawLiveryTemplate(Vehicle().Owner(), false), "Kelvane", "Livery " + truck + ".png");
    // The panel may have been rebuilt or closed while the file was being saved.
    if (told) told->Set(saved.ok ? TX::F("Template saved: {0}", saved.path) : saved.error);
}

Routine OwnLivery::GetLivery() {
    if (!Gallery::CanPick()) {
        // Enter stops a running reveal, so the new one may only start after it.
        Enter();
        Redraw();
        reveal = Start(Refuse(
            TX::T("To choose a picture, this desktop needs the program zenity or kdialog")));
        co_return;
    }
    const std::string path = co_await Gallery::Pick(TX::T("Select a PNG image"));
    // Nothing was chosen, so an earlier picture stays on trial.
    if (path.empty()) co_return;
    OwnPicture own = co_await Background<OwnPicture>(
        std::function([path] { return ReadPictureFile(path); }));
    PictureData& picture = own.picture;
    // Asked now, because the picture is moved into the texture below.
    const bool square = picture.width == picture.height;
    Enter();  // without the one that he has tried before
    // The bytes of the file as they were, not the decoded picture: these are what is written when
    // he buys.
    picked = std::make_shared<const std::string>(std::move(own.file));
    liveryPreview = picture.Empty() ? Ref<Texture>()
                                    : Texture::Make(std::move(picture), {.mipmaps = true});
    // Both are needed, as 0 by 0 would pass for square.
    offered = liveryPreview && square;
    if (offered)
        Vehicle().Wear(liveryPreview, liveryPreview);
    else
        reveal = Start(Refuse(
            TX::T(liveryPreview ? "This picture is not square" : "This file is not a picture")));
    Redraw();
}

// Only what can't be painted covers the truck.
Routine OwnLivery::Refuse(std::string why) {
    BuildModal();
    auto& group = modalLivery->Owner().GetOrAdd<Group>();
    co_await UIAnimator::PopUp(&group, modalLivery, 0.3f);
    co_await Seconds(0.1f);
    // Set while the notice is still invisible, so the words come in with the fade.
    tombolBad->Set(why);
    co_await UIAnimator::FadeCanvas(tombolBad->Owner().Parent()->Get<Group>(), 0, 1, 0.25f);
}

// The window is 388 by 428, which leaves a frame of exactly 360 by 360 within the margins of 14
// and below the head of 54.
void OwnLivery::BuildModal() {
    constexpr float Side = 360, Head = 54, Notice = 52;
    CloseModal();
    const bool tall = Get<TruckGarage>()->tall;
    const float2 covered = TruckGarage::Covers(tall);
    // The centre of what the garage leaves free: with 100 covered on one side and 500 on the
    // other, the window moves by 200 towards the first.
    const float middle = (covered.x - covered.y) / 2;
    const float2 half{Side / 2 + 14, (Side + Head + 14) / 2};
    const float2 anchor{0.5f, tall ? 1.0f : 0.5f};
    // On a tall screen it hangs from the upper edge, otherwise it is centred in height.
    const float2 at{middle, tall ? -half.y : 0};
    Box& modal = Area(*Get<Box>(), "ModalLivery", {anchor, anchor, at - half, at + half}, Navy);
    modalLivery = modal;
    Words(modal, TX::T("Own picture"), {{0, 1}, {1, 1}, {20, -Head}, {-70, 0}},
        {.font = 24, .color = Cream, .align = Align::Left, .bold = true});
    Button& close = Btn(
        modal, "", {{1, 1}, {1, 1}, {-52, -48}, {-8, -6}}, {.name = "CloseModal"}, [this] {
            SoundManager::playClick();
            // Closing the window gives up the picture as well.
            Enter();
            Redraw();
        });
    close.onEscape = true;
    AddIcon(*close.Component::Get<Box>(), "Close", {22, -21}, 22);
    Box& frame = Area(modal, "Frame", {{0, 0}, {1, 1}, {14, 14}, {-14, -Head}}, Field);
    if (liveryPreview) {
        // As it is, also if it is not square.
        const float2 size(liveryPreview->Width(), liveryPreview->Height());
        // The longer side fills the frame: 400 by 200 gives shares of 0.5 and 0.25, so the picture
        // spans the full width and from 0.25 to 0.75 of the height.
        const float2 share = size / std::max(size.x, size.y) / 2.0f;
        auto& picture = Area(frame, "LiveryPreview", {0.5f - share, 0.5f + share})
                            .Owner()
                            .Add<RawImage>();
        picture.texture = liveryPreview;
        picture.takesTouches = false;
    }
    Box& notice = Area(frame, "TombolBad", {{0, 0}, {1, 0}, {0, 0}, {0, Notice}}, Red);
    // Invisible until Refuse fades it in.
    notice.Owner().Add<Group>().opacity = 0;
    tombolBad = Words(notice, "", {{0, 0}, {1, 1}, {12, 4}, {-12, -4}},
        {.name = "Notice", .font = 19, .color = Cream, .align = Align::Centre});
}

void OwnLivery::CloseModal() {
    if (modalLivery) modalLivery->Owner().Destroy();
}

// The picture is kept before anything is paid. Until then the old one keeps its file.
std::optional<Purchase> OwnLivery::Wanted() const {
    constexpr int Price = Prices::OwnPicture;
    if (!offered) return {};
    const int id = Vehicle().VehicleID;
    const std::string copied = FileFor(id, ".new.png"), worn = FileFor(id, ".png");
    // Holds copies and not the shop, so the bytes are still there if Enter drops the picture in
    // the meantime.
    const auto prepare = [notice = told, picked = picked, copied] {
        std::string error;
        if (Files::Write(copied, *picked, &error)) return true;
        Log::Error("[Livery] " + error);
        if (notice) notice->Set(TX::T("The picture could not be copied"));
        return false;
    };
    const auto install = [id, copied, worn](Purchase::Paid how) {
        // A truck wears either a ready livery or one of his own, so the other key has to go.
        Preferences::Delete(VehicleKeys::LiveryReady(id));
        // If the move fails, the picture still lies under its first name, and that one is saved
        // instead.
        Preferences::SetText(VehicleKeys::Livery(id), Files::Move(copied, worn) ? worn : copied);
        Preferences::Save();
        Purchase::Report("livery_custom", "custom", how, Price);
        return true;
    };
    return Purchase{TX::T(Title()), "livery_custom", Price, install, prepare};
}
