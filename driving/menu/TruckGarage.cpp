/*
 * Runs the garage's screen. OnStart adds the shops as components beside the garage and opens the
 * one used last; Draw then empties the screen and builds the buttons and the open shop's panel
 * anew. The shops reach back through Get for the vehicle and for a redraw, while the garage finds
 * them by their base class. OnSwitch turns the camera and slides the new panel in, and OnDisable
 * lets the open shop take off what was not bought.
 */
#include "driving/menu/TruckGarage.h"

#include "app/motion/UIAnimator.h"
#include "app/sound/SoundManager.h"
#include "driving/menu/OwnLivery.h"
#include "driving/menu/SuspensionShop.h"
#include "driving/menu/TruckShops.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/shops/GiveUp.h"

namespace {

constexpr float TabWidth = 216, PanelWidth = 400, TabHeight = 58, Gap = 8;
constexpr int TallColumns = 3;  // a tall window has its buttons in rows over the panel
constexpr float TallShop = 404;

}  // namespace

void TruckShop::Redraw() const {
    Get<TruckGarage>()->Redraw();
}

void TruckShop::LetReset(Button& button, std::string key) {
    // The key is gone from the preferences before Enter, which reads the saved state again, and
    // the redraw comes last so that the panel shows the result.
    GiveUp::On(button, [key] { return Preferences::Has(key); }, [this, key] {
        Preferences::Delete(key);
        Preferences::Save();
        SoundManager::playClick();
        Enter();
        Redraw();
    });
}

VehicleMod& TruckShop::Vehicle() const {
    return *Get<TruckGarage>()->vehicle;
}

float2 TruckGarage::Covers(bool tall) {
    // In a low window that is 216 + 16 = 232 at the left and 400 + 16 = 416 at the right.
    return tall ? float2(0) : float2(TabWidth, PanelWidth) + 16.0f;
}

void TruckGarage::OnStart() {
    // Draw empties and refills this box, so it has to exist before anything can ask for a drawing.
    content = Area(*Get<Box>(), "Content", {});
    CustomCar::OnStart();
    Owner().Add<LiveryShop>();
    Owner().Add<OwnLivery>();
    Owner().Add<PartsShop>();
    Owner().Add<RimModelShop>();
    Owner().Add<RimColourShop>();
    Owner().Add<SuspensionShop>();
    const std::vector<TruckShop*> shops = Shops();
    // The name is static and outlives this garage. If no shop has that tab, the first one opens;
    // there is one, since six were added above.
    const auto last = std::ranges::find(shops, lastOpen, &TruckShop::Tab);
    Open(last == shops.end() ? *shops.front() : **last);
}

// Nobody leaves with what he has only tried on.
void TruckGarage::OnDisable() {
    for (TruckShop* shop : Shops())
        if (vehicle && IsOpen(*shop)) shop->Leave();
}

std::vector<TruckShop*> TruckGarage::Shops() const {
    std::vector<TruckShop*> shops;
    for (const auto& component : Owner().Components())
        if (auto* shop = dynamic_cast<TruckShop*>(component.get())) shops.push_back(shop);
    return shops;
}

void TruckGarage::OnSwitch() {
    if (!panel) return;
    const TruckShop::View view = open->SeenFrom();
    lookFrom(view.heading, view.nearer);
    const float2 place = panel->Pos();
    Start(UIAnimator::RectMove(panel, place + float2(60, 0), place, 0.25f));
    Start(UIAnimator::FadeCanvas(&panel->Owner().GetOrAdd<Group>(), 0, 1, 0.25f));
}

void TruckGarage::Draw() {
    // A list that is drawn anew stays where it was scrolled to.
    std::optional<float2> scrolled;
    // Here open is still the shop of the last drawing. If another one has been opened since,
    // nothing is kept and the new list starts at its top.
    if (const auto* list = panel && open && IsOpen(*open) ? panel->Owner().Below<ScrollView>()
                                                          : nullptr)
        scrolled = list->content->Pos();
    // This ends only because Destroy takes the child out of the list at once.
    while (!content->Owner().Children().empty())
        content->Owner().Children().front()->Destroy();
    const std::vector<TruckShop*> shops = Shops();
    // A low window has less room for them.
    const float each = std::min(TabHeight + Gap, (content->Height() + Gap) / float(shops.size()));
    for (int i = 0; i < std::ssize(shops); ++i) {
        TruckShop& shop = *shops[i];
        // Six shops need 388 in height. At 300 each gets 308 / 6 = 51.3, gap included, so a button
        // shrinks from 58 to 43.3.
        const float top = -float(i) * each;
        const int column = i % TallColumns;
        // Only for a tall window: the first three buttons are in the upper row at 404 + 8 + 66 =
        // 478, the others below them at 412. The fifth has i = 4, so it lies in the middle column
        // of the lower row.
        const float low = TallShop + Gap + (i < TallColumns ? TabHeight + Gap : 0);
        Btn(*content, TX::T(shop.Title()),
            tall ? Span{{float(column) / TallColumns, 0}, {float(column + 1) / TallColumns, 0},
                       {column ? 4.0f : 0, low},
                       {column + 1 < TallColumns ? -4.0f : 0, low + TabHeight}}
                 : Span{{0, 1}, {0, 1}, {0, top - each + Gap}, {TabWidth, top}},
            {.name = shop.Tab(),
                .color = IsOpen(shop) ? Gold : Bar,
                .font = 18,
                .icon = shop.Icon()},
            [this, &shop] { Open(shop); });
        if (!IsOpen(shop)) continue;
        open = shop;
        lastOpen = shop.Tab();
        panel = Area(*content, "Panel",
            tall ? Span{{0, 0}, {1, 0}, {0, 0}, {0, TallShop}}
                 : Span{{1, 0}, {1, 1}, {-PanelWidth, 0}, {0, 0}},
            Bar);
        shop.Fill(Area(*panel, "Shop", {{0, 0}, {1, 1}, float2(14), float2(-14)}));
        if (const auto* list = panel->Owner().Below<ScrollView>(); list && scrolled) {
            list->content->Get<Layout>()->Now();  // or there would be no room to scroll yet
            list->content->SetPos(*scrolled);
        }
    }
}
