/*
 * Fills the garage's panels for liveries, parts, rims and rim colour. A press tries something on
 * the vehicle at once, and Wanted turns what is tried into a Purchase if there is something to
 * buy. The livery shop keeps the tried number and handles the preferences itself; the others leave
 * that to a PartShop or RimsShop and add names, pictures and views. Whole liveries and photographs
 * of parts may come later than the panel, so the code that shows them looks them up again when
 * they are due.
 */
#include "driving/menu/TruckShops.h"

#include "app/sound/SoundManager.h"
#include "engine/base/TX.h"
#include "engine/canvas/ColourPicker.h"
#include "engine/sequences/Background.h"
#include "engine/sound/SoundSource.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/shops/GiveUp.h"
#include "vehicles/shops/PartPhotos.h"

namespace {

ScrollView& AddChoices(Box& panel) {
    return AddList(panel, {.anchor = {0, 0},
                              .anchorTo = float2(1, 1),
                              .size = {0, 0},
                              .spacing = 8,
                              .padding = {.right = 14}});  // for the scroll bar
}

}  // namespace

// ---- Liveries ----

// "truck_senja" is called Senja, in every language.
std::string LiveryShop::NameOf(int number) {
    const std::string& picture = VehicleCatalogue::liveries[number];
    // Without an underscore rfind gives npos, and npos + 1 is 0, so the whole name stays. The cast
    // below is needed because toupper is undefined for negative chars.
    std::string name = picture.substr(picture.rfind('_') + 1);
    if (!name.empty()) name[0] = char(std::toupper(static_cast<unsigned char>(name[0])));
    return name;
}

int LiveryShop::Saved() const {
    return Preferences::GetInt(VehicleKeys::LiveryReady(Vehicle().VehicleID), -1);
}

// Leave calls this as well: the saved number replaces the tried one, and the vehicle loads its
// variants again.
void LiveryShop::Enter() {
    tried = Saved();
    Vehicle().LoadVariants();
}

void LiveryShop::Try(int number) {
    SoundManager::playClick();
    // Set before WearWhole and Redraw, since the one compares with it when it has finished and the
    // other marks the button by it.
    tried = number;
    // A picture of the player's own may lie on the glass as well.
    Vehicle().Wear(
        VehicleCatalogue::Livery(VehicleCatalogue::liveries[number]), Vehicle().builtGlass);
    Start(WearWhole(number));
    Redraw();
}

// The small picture is on it at once, and the whole one as soon as it is painted.
Routine LiveryShop::WearWhole(int number) {
    // A copy, because it is used again after the wait.
    const std::string name = VehicleCatalogue::liveries[number];
    if (Texture::Named(name)) co_return;
    // The slow part runs in the background and hands back a function, which is called here after
    // the wait. Only then is the texture looked up by its name.
    const auto finish = co_await Background<std::function<void()>>(
        VehicleCatalogue::wholeLivery(name).make);
    finish();
    // Much can happen during the wait. If livery 2 was pressed and then 5, tried is 5 when 2 is
    // finished, and 2 leaves the material alone. The vehicle is fetched afresh too, as it may be
    // gone.
    const Ref<VehicleMod> vehicle = Get<TruckGarage>()->vehicle;
    if (vehicle && tried == number) vehicle->materialBody->Set("_BaseMap", Texture::Named(name));
}

std::optional<Purchase> LiveryShop::Wanted() const {
    constexpr int Price = Prices::Livery;
    if (tried == Saved()) return {};
    // Number and vehicle are copied, so the purchase installs what was offered even if the player
    // tries another livery meanwhile.
    const auto install = [number = tried, id = Vehicle().VehicleID](Purchase::Paid how) {
        // Of the two livery keys only LiveryReady is left after a purchase.
        Preferences::Delete(VehicleKeys::Livery(id));
        Preferences::SetInt(VehicleKeys::LiveryReady(id), number);
        Preferences::Save();
        Purchase::Report("livery_ready", "livery_" + Digits(number), how, Price);
        return true;
    };
    return Purchase{NameOf(tried), "livery_ready", Price, install};
}

void LiveryShop::Fill(Box& panel) {
    constexpr float High = 76, PictureWidth = 270;
    // In a tall window the panel is wide, and a picture across all of it would be pressed flat.
    const bool beside = panel.Width() > 1.6f * PictureWidth;
    // The lower half of each picture is a vehicle's left side, from nose to tail.
    constexpr float4 Side{0, 0, 0.8f, 0.5f};
    ScrollView& list = AddChoices(panel);
    LetReset(Btn(AddRow(list, 52), TX::T("RESET"), {}, {.name = "ResetLivery"}, {}),
        VehicleKeys::LiveryReady(Vehicle().VehicleID));
    for (int number = 0; number < std::ssize(VehicleCatalogue::liveries); ++number) {
        Button& button = Btn(AddRow(list, High), "", {},
            {.name = "Livery_" + Digits(number), .color = number == tried ? Gold : Field},
            [this, number] { Try(number); });
        Box& row = *button.Component::Get<Box>();
        Box& picture = Area(row, "LiveryImage",
            {{0, 0}, {beside ? 0.0f : 1, 1}, float2(5), {beside ? PictureWidth : -5, -5}});
        auto& image = picture.Owner().Add<RawImage>();
        image.texture = Texture::Named(
            VehicleCatalogue::SmallPicture(VehicleCatalogue::liveries[number]));
        image.uv = Side;
        // The picture covers the button, which would otherwise not get the touches on it.
        image.takesTouches = false;
        if (beside) {
            Words(row, NameOf(number), {{0, 0}, {1, 1}, {PictureWidth + 24, 0}, {-10, 0}},
                {.font = 22, .color = number == tried ? Ink : Cream, .align = Align::Left});
            continue;
        }
        Words(Area(picture, "Name", {{0, 0}, {0, 0}, {0, 0}, {86, 24}}, Navy.WithAlpha(0.8f)),
            NameOf(number), {{0, 0}, {1, 1}, {6, 0}, {-6, 0}},
            {.font = 16, .color = Cream, .align = Align::Centre});
    }
}

// ---- Parts ----

namespace {

// Covers a part's number as soon as its photograph has been taken.
class Photo : public Component {
public:
    std::string name;

    void OnFrame(float) override {
        // Looks the name up in each frame until there is a texture. Until then the image is fully
        // transparent and the number on the button shows through.
        if (!photo) photo = Texture::Named(name);
        Get<RawImage>()->texture = photo;
        Get<RawImage>()->SetColor(Colour{1, 1, 1}.WithAlpha(photo ? 1 : 0));
    }

private:
    Ref<Texture> photo;
};

}  // namespace

// The names are in English and are translated only when shown. A part without a view of its own is
// seen from the front.
struct PartsShop::Known {
    const char *part, *name;
    float seenFrom = MenuManager::FromTheFront;
};

const PartsShop::Known* PartsShop::Find(const std::string& part) {
    // TX
    static constexpr Known Parts[] = {
        {"BumperGuard", "Bumper guard"},
        {"RoofLamps", "Roof lamps"},
        {"AirHorns", "Air horns"},
        {"Tarpaulin", "Tarpaulin", MenuManager::FromTheSide},
        {"SideSkirts", "Side skirts", MenuManager::FromTheSide},
        {"MudFlaps", "Mud flaps", MenuManager::FromBehind},
        {"StrobeLights", "Strobe lights"},
        {"RunningLights", "Running lights", MenuManager::FromTheSide},
    };
    // Compares the text and not the pointers, as one side is a std::string. The table is static,
    // so the pointer returned stays valid.
    const auto* known = std::ranges::find(Parts, part, &Known::part);
    return known == std::end(Parts) ? nullptr : known;
}

std::string PartsShop::NameOf(const std::string& part) {
    const Known* known = Find(part);
    // A part that is not in the table is still sold, under its bare key.
    return known ? TX::T(known->name) : part;
}

void PartsShop::Enter() {
    shop.SetPlayer(&Vehicle());
    TakePhotos();
}

void PartsShop::Leave() {
    // The photographer exists only once TakePhotos has added it, hence the check.
    if (auto* photos = Get<PartPhotos>()) photos->Cease();
    shop.Revert();
}

std::string PartsShop::PhotoOf(const std::string& part, int variant) const {
    // TakePhotos stores under this name and Photo searches for it, so both must build it here.
    // Variant 2 of MudFlaps on vehicle 3 gives "TruckPart/3/MudFlaps_2".
    return "TruckPart/" + Digits(Vehicle().VehicleID) + "/" + part + "_" + Digits(variant);
}

void PartsShop::TakePhotos() {
    constexpr float Turntable = 35;  // degrees: so far a truck on show is turned
    std::vector<PartPhotos::Sitter> sitters;
    for (const std::string& part : Vehicle().AllModKeys()) {
        const Known* known = Find(part);
        const float from = known ? known->seenFrom : MenuManager::FromTheFront;
        // Straight from the side, what is fitted to both of them is seen once.
        const float pitch = from == MenuManager::FromTheSide ? 0 : 12;
        // Variant 0 gets no picture because it has no button either. The turntable's angle is
        // taken off the view, so that the part faces the lens although the truck is turned.
        for (const int variant : Vehicle().Variants(part))
            if (variant > 0)
                sitters.push_back({PhotoOf(part, variant), Vehicle().Variant(part, variant),
                    from - Turntable, pitch});
    }
    Owner().GetOrAdd<PartPhotos>().Take(std::move(sitters));
}

// He looks where it is fitted, and hears what it can play.
void PartsShop::Show(const std::string& part) {
    // A second variant of the same part leaves the list and the camera as they are. A part that is
    // not in the table is shown without moving the camera.
    if (part != shop.Part()) {
        shop.ShowModList(part);
        if (const Known* known = Find(part)) Get<TruckGarage>()->lookFrom(known->seenFrom, 1);
    }
}

void PartsShop::Try(int variant) {
    shop.Try(variant);
    // Variants count from 1 and tunes from 0, so variant 3 plays hornTunes[2]. A horn beyond the
    // end of the list is tried on in silence.
    if (shop.Part() != "AirHorns" || variant > std::ssize(VehicleCatalogue::hornTunes)) return;
    auto& trumpets = Owner().GetOrAdd<SoundSource>();
    trumpets.group = "Effects";
    trumpets.sound = Sound::Packaged(VehicleCatalogue::hornTunes[size_t(variant) - 1]);
    trumpets.Play();
}

std::optional<Purchase> PartsShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    // The shop's own name is replaced by one the player can read, such as "Mud flaps 2".
    if (wanted) wanted->name = NameOf(shop.Part()) + " " + Digits(shop.Tried());
    return wanted;
}

void PartsShop::Fill(Box& panel) {
    constexpr float High = 88;
    ScrollView& list = AddChoices(panel);
    for (const std::string& part : Vehicle().AllModKeys()) {
        Box& row = AddRow(list, High, {.name = part});
        Words(row, NameOf(part), {{0, 1}, {0.65f, 1}, {2, -30}, {0, 0}},
            {.font = 19, .color = Cream, .align = Align::Left});
        Variants(row, part);
    }
}

void PartsShop::Variants(Box& row, const std::string& part) {
    const int owned = VehicleKeys::Fitted(part, Vehicle().VehicleID);
    // Only the part being changed shows what is tried on; the others show what is fitted.
    const int shown = part == shop.Part() ? shop.Tried() : owned;
    // Wraps a change so that the part is shown first: Try and Remove do not name a part but act on
    // the one the shop has open. The part is copied, as the button is pressed long after this
    // method has returned.
    const auto choose = [this, part](auto change) {
        return [this, part, change] {
            SoundManager::playClick();
            Show(part);
            change();
            Redraw();
        };
    };
    std::vector<int> variants = Vehicle().Variants(part);
    std::erase(variants, 0);
    // With four variants each is 0.25 wide, and the third goes from 0.5 to 0.75. With none left
    // this is infinite, but then the loop below does not run.
    const float each = 1 / float(variants.size());
    for (size_t i = 0; i < variants.size(); ++i) {
        const int variant = variants[i];
        Button& button = Btn(row, Digits(variant),
            {{each * float(i), 0}, {each * float(i + 1), 1}, {i ? 3.0f : 0, 4}, {-3, -34}},
            {.name = part + "_" + Digits(variant), .color = variant == shown ? Gold : Field},
            choose([this, variant] { Try(variant); }));
        Box& place = Area(
            *button.Component::Get<Box>(), "Photo", {{0, 0}, {1, 1}, float2(4), float2(-4)});
        place.Owner().Add<RawImage>().takesTouches = false;
        place.Owner().Add<Photo>().name = PhotoOf(part, variant);
    }
    // What is only tried on cannot be removed here; there must be a fitted variant in the
    // preferences.
    if (!owned) return;
    Button& remove = Btn(row, TX::T("REMOVE"), {{0.65f, 1}, {1, 1}, {0, -30}, {-3, -2}},
        {.name = "Remove_" + part, .color = Red, .font = 14}, {});
    // The button was made without an action of its own; GiveUp gets the condition, which holds at
    // all times here, and the action.
    GiveUp::On(remove, [] { return true; }, choose([this] { shop.Remove(); }));
}

// ---- Rims ----

std::string RimModelShop::NameOf(int number) {
    const std::string& mesh = VehicleCatalogue::rims[number];
    // Drops what stands before the first slash. Without a slash the whole name is translated.
    return TX::T(mesh.substr(mesh.find('/') + 1));
}

std::optional<Purchase> RimModelShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    // A negative model would be no index into the rims, so the purchase then keeps the name it
    // came with.
    if (wanted && shop.Model() >= 0) wanted->name = NameOf(shop.Model());
    return wanted;
}

void RimModelShop::Fill(Box& panel) {
    constexpr float High = 84;
    ScrollView& list = AddChoices(panel);
    // Hands the shop to the change, so the small functions below need not capture it. The redraw
    // comes after the change, as the colours of the buttons depend on the model.
    const auto press = [this](auto change) {
        return [this, change] {
            SoundManager::playClick();
            change(shop);
            Redraw();
        };
    };
    // Resetting depends on a model that is owned, not on one that is only tried on.
    GiveUp::On(Btn(AddRow(list, 52), TX::T("RESET"), {}, {.name = "ResetRims"}, {}),
        [this] { return shop.OwnsModel(); }, press([](RimsShop& of) { of.ResetRims(); }));
    for (int number = 0; number < std::ssize(VehicleCatalogue::rims); ++number) {
        const bool chosen = number == shop.Model();
        Button& button = Btn(AddRow(list, High), "", {},
            {.name = "Rims_" + Digits(number), .color = chosen ? Gold : Field},
            press([number](RimsShop& of) { of.TryModel(number); }));
        Box& box = *button.Component::Get<Box>();
        auto& picture = Area(box, "Icon", {{0, 0}, {0, 1}, {6, 4}, {6 + High - 8, -4}})
                            .Owner()
                            .Add<RawImage>();
        picture.texture = Texture::Named(
            VehicleCatalogue::SmallPicture(VehicleCatalogue::rims[number]));
        picture.takesTouches = false;
        Words(box, NameOf(number), {{0, 0}, {1, 1}, {High + 12, 4}, {-10, -4}},
            {.font = 20, .color = chosen ? Ink : Cream, .align = Align::Left});
    }
}

std::optional<Purchase> RimColourShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (wanted) wanted->name = TX::T(Title());
    return wanted;
}

void RimColourShop::Fill(Box& panel) {
    Button& reset = Btn(panel, TX::T("RESET"), {{0, 1}, {1, 1}, {0, -52}, {0, 0}},
        {.name = "ResetRimColor"}, {});
    GiveUp::On(reset, [this] { return shop.OwnsColour(); }, [this] {
        SoundManager::playClick();
        shop.ResetColour();
        Redraw();
    });
    // Moving the picker only renews the offer. A redraw would destroy the panel, and the picker
    // with it, while the player is still dragging.
    AddColourPicker(Area(panel, "Picker", {{0, 1}, {1, 1}, {0, -310}, {0, -60}}),
        {.name = "ColorPicker", .anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {0, 0}},
        shop.Color(), [this](Colour colour) {
            shop.TryColour(colour);
            Offer();
        });
}
