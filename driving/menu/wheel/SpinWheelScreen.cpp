/*
 * Builds the wheel's popup and the button that opens it, and keeps their texts and buttons in step
 * with the state of the game. The round parts are meshes put together from rings, lines and dots;
 * plates, words and buttons come from the kit. Build makes the panel and hands areas of it to
 * BuildWheel and BuildButtons, then lets BuildResult lay the prize card over them. The references
 * they store are what RefreshUI, the countdown and the animations work on later, so those first
 * ask whether the panel exists. RefreshUI has to run after a change of canFreeSpin, isSpinning or
 * adSpinsUsed for it to show.
 */
#include "app/motion/UIPulse.h"
#include "app/panels/Card.h"
#include "driving/menu/wheel/SpinPrizes.h"
#include "driving/menu/wheel/SpinWheelManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

// The wheel and all that is written around it.

namespace {

using Kit = MenuKit;

// From the outside in, each smaller than the one before. Neighbours share a radius, so changing
// one moves the edge of both parts. Lamps also sets the size of every mesh's box: 500 units.
constexpr float Lamps = 250, Tyre = 232, Rim = 196, Segments = 184, Hub = 50;  // radii

// Clockwise from the top.
float2 At(float degrees, float radius) {
    // Sine goes to x and cosine to y, so that 0 degrees gives (0, radius), the top, and 90 gives
    // (radius, 0), the right.
    const float turn = glm::radians(degrees);
    return radius * float2(std::sin(turn), std::cos(turn));
}

// Round things out of rings and their parts.
class RoundMesh : public LineMesh {
protected:
    // Lays pairs of an inner and an outer point along the arc, at most 4 degrees apart, and joins
    // each pair to the one before by two triangles. A segment of 45 degrees takes ceil(11.25) = 12
    // steps of 3.75 degrees, thus 13 pairs. The least of one step keeps the division sound for an
    // empty arc.
    void Ring(float from, float to, float inner, float outer, Colour inside, Colour outside) {
        const int steps = std::max(1, int(std::ceil((to - from) / 4)));
        for (int i = 0; i <= steps; ++i) {
            const float degrees = std::lerp(from, to, float(i) / float(steps));
            const auto next = uint32_t(vertices.size());
            vertices.push_back({At(degrees, inner), inside});
            vertices.push_back({At(degrees, outer), outside});
            if (i == 0) continue;
            for (const uint32_t back : {2u, 1u, 0u})
                indices.push_back(next - back);
            for (const uint32_t corner : {next - 1, next, next + 1})
                indices.push_back(corner);
        }
    }
    // The pair at 360 degrees lies on the one at 0, which closes the ring.
    void Ring(float inner, float outer, Colour inside, Colour outside) {
        Ring(0, 360, inner, outer, inside, outside);
    }
    // Its soft edge hides the hard one of the triangles.
    void Circle(float radius, float width, Colour colour) {
        std::vector<float2> points;
        for (int degrees = 0; degrees <= 360; degrees += 4)
            points.push_back(At(float(degrees), radius));
        Path(points, width, colour);
    }
};

// A truck's wheel: its tyre, a chromed rim, and the prizes in between.
class WheelDisc : public RoundMesh {
    // What is added later covers what is there, so the order is fills first, then the lines over
    // their edges, the hub and its nuts last.
    void Build() override {
        constexpr Colour Rubber = Hex(0x1B1E24), Tread = Hex(0x30353E), Chrome = Hex(0xE6E9EE),
                         Shade = Hex(0x8A93A3);
        constexpr Colour Fields[] = {
            Gold, Field, Kit::Red, Cream, Hex(0x2F9EA8), Field, Kit::Red, Cream};
        Clear();
        Ring(Rim, Tyre, Tread, Rubber);
        // 48 blocks, 7.5 degrees apart, make the full 360; each is 4 degrees wide and leaves a gap
        // of 3.5.
        for (int block = 0; block < 48; ++block)
            Ring(float(block) * 7.5f, float(block) * 7.5f + 4, Tyre - 9, Tyre, Tread, Tread);
        Ring(Segments, Rim, Shade, Chrome);
        // Prize 0 has its middle at the top and spans -22.5 to 22.5 degrees; the others follow
        // clockwise. BuildWheel sets the amounts at the same angles. Fields, this count and
        // SegmentAngle belong together: eight times 45 is one turn.
        for (int prize = 0; prize < 8; ++prize) {
            const float middle = float(prize) * SpinWheelManager::SegmentAngle;
            const Colour colour = Fields[prize];
            const auto darker = Colour{colour.r * 0.72f, colour.g * 0.72f, colour.b * 0.72f};
            Ring(middle - 22.5f, middle + 22.5f, Hub, Segments, darker, colour);
            // Each segment draws only the edge on its clockwise side, so that no edge is drawn
            // twice.
            const float2 edge[] = {At(middle + 22.5f, Hub), At(middle + 22.5f, Segments)};
            Path(edge, 3, Gold);
        }
        Circle(Tyre, 3, Rubber);
        Circle(Rim, 3, Shade);
        Circle(Segments, 4, Gold);
        Ring(0, Hub, Chrome, Shade);
        Circle(Hub, 4, Gold);
        for (int nut = 0; nut < 8; ++nut)
            Dot(At(float(nut) * 45, 36), 5, Hex(0x566072));
        Dot(float2(0), 20, Kit::Red);
        Dot({-4, 5}, 7, Hex(0xE4747A));
    }
};

// Sixteen lamps, 22.5 degrees apart, lit and dark in turn. Turning the ring by one lamp swaps the
// two, which is how MoveDecorations makes them blink without building the mesh anew.
class LampRing : public RoundMesh {
    void Build() override {
        Clear();
        for (int lamp = 0; lamp < 16; ++lamp) {
            const bool on = lamp % 2 == 0;
            const float2 place = At(float(lamp) * 22.5f, (Lamps + Tyre) / 2 + 1);
            if (on) Dot(place, 11, Gold.WithAlpha(0.35f));
            Dot(place, 5.5f, on ? Hex(0xFFF3C4) : Hex(0x8A5A24));
        }
    }
};

// What the lamps sit on, with the pointer at its top.
class Housing : public RoundMesh {
    void Build() override {
        Clear();
        // Begins 4 units inside the tyre's edge, so that no gap shows between them.
        Ring(Tyre - 4, Lamps, Hex(0x7A1219), Kit::Red);
        Circle(Lamps, 4, Gold);
    }
};

// Its tip lies 34 below its middle. BuildWheel puts that middle at radius 232, so the tip ends at
// 198, just outside the chromed rim.
class PointerMesh : public LineMesh {
    void Build() override {
        Clear();
        const float2 points[] = {{-24, 26}, {24, 26}, {0, -34}};
        for (const float2& point : points)
            vertices.push_back({point, Gold});
        indices = {0, 1, 2};
        // Goes on past the start along the first side, so that the corner there lies within the
        // path like the other two and not at its ends.
        const float2 outline[] = {points[0], points[1], points[2], points[0], points[1]};
        Path(outline, 5, Cream);
    }
};

// Around the middle of its place, so that it can turn and grow there.
Box& Centred(Box& place, const char* name, float2 size, float2 at = float2(0)) {
    return place.Add(
        {.name = name, .anchor = float2(0.5f), .pivot = float2(0.5f), .pos = at, .size = size});
}

// All the meshes get the same box, so that they share one middle and one scale. They take no
// touches, since on the home screen the disc lies on the button that has to get them.
template <class Mesh> Box& AddMesh(Box& place, const char* name) {
    Box& box = Centred(place, name, float2(2 * Lamps));
    box.Owner().Add<Mesh>().takesTouches = false;
    return box;
}

// A picture that lies around the middle of its place.
Box& AddGlow(Box& place, const char* picture, float size, Colour colour) {
    Image& image = AddImage(place, {.texture = Texture::Packaged(picture)},
        {.name = picture,
            .anchor = float2(0.5f),
            .pivot = float2(0.5f),
            .size = float2(size),
            .color = colour});
    image.takesTouches = false;
    return *image.Component::Get<Box>();
}

}  // namespace

// At least 720 units each way, whatever shape the window has.
SpinWheelManager& SpinWheelManager::Make(int order) {
    Canvas& canvas = Canvas::Make("SpinWheelCanvas", order);
    canvas.reference = float2(720);
    canvas.match = 1;
    return canvas.Owner().Add<SpinWheelManager>();
}

void SpinWheelManager::ShowOnHome(Box& place) {
    Button& button = Btn(
        place, "", {}, {.name = "SpinWheel", .color = Plain}, [this] { ShowSpinWheel(); });
    Box& box = *button.Component::Get<Box>();
    AddGlow(box, "Panels/Glow", 150, Gold.WithAlpha(0.55f));
    Box& disc = AddMesh<WheelDisc>(box, "HomeWheel");
    // The scale at which the tyre, 464 units across, just fills the button's height: 116 units
    // give 0.25.
    const float small = box.Height() / (2 * Tyre);
    homeWheelIcon = disc;
    disc.SetScale(small);
    Box& badge = Area(box, "FreeBadge", {{0.5f, 0}, {0.5f, 0}, {-40, -8}, {40, 20}}, Green);
    Words(badge, TX::T("FREE"), {{0, 0}, {1, 1}, {6, 2}, {-6, -2}},
        {.font = 17, .color = Cream, .align = Align::Centre, .bold = true});
    freeBadge = badge;
    // RefreshUI keeps the badge up to date from here on, even while the popup has not been built.
    badge.Owner().SetActive(canFreeSpin);
}

// May be called again: the old panel goes first, and the references are then set to the new parts.
// The panel starts out hidden.
void SpinWheelManager::Build() {
    if (spin.panel) spin.panel->Destroy();
    Box& panel = Area(*Get<Box>(), "SpinPanel", {}, Hex(0x05080F, 0.82f));
    panel.Owner().Add<Group>();
    spin.panel = panel.Owner();
    panel.Owner().SetActive(false);
    Box& content = Centred(panel, "Content", float2(700));
    // Has to be set before BuildResult, which hangs its own panel on it.
    spin.content = content;
    burst = AddGlow(content, "Panels/Rays", 1250, Gold.WithAlpha(0.3f));

    // Height kept free for the buttons. The wheel's area runs from 112 up to 700 - 70 = 630, so it
    // is 518 high and has room for the 500 units of the meshes.
    constexpr float Bar = 112;
    Box& sign = Plate(content, {{0.5f, 1}, {0.5f, 1}, {-210, -62}, {210, -2}});
    Words(sign, TX::T("LUCKY WHEEL"), {{0, 0}, {1, 1}, {44, 6}, {-44, -6}},
        {.font = 32, .color = Ink, .align = Align::Centre, .bold = true});
    BuildWheel(Area(content, "Wheel", {{0, 0}, {1, 1}, {0, Bar}, {0, -70}}));
    BuildButtons(Area(content, "Buttons", {{0, 0}, {1, 0}, {30, 4}, {-30, Bar - 8}}, Navy));
    closeButton = Btn(content, "", {{1, 1}, {1, 1}, {-56, -56}, {0, 0}}, {.name = "CloseButton"},
        [this] { ClosePanel(); });
    closeButton->onEscape = true;
    AddIcon(*closeButton->Component::Get<Box>(), "Close", {28, -28}, 26);
    BuildResult();
}

// Housing and pointer stand still, while the lamps and the disc are boxes of their own that turn
// separately. The amounts are children of the disc and turn with it.
void SpinWheelManager::BuildWheel(Box& place) {
    AddMesh<Housing>(place, "Housing");
    lights = AddMesh<LampRing>(place, "Lights");
    wheel = AddMesh<WheelDisc>(place, "Disc");
    for (int prize = 0; prize < std::ssize(SpinPrizes::coins); ++prize) {
        // Under the pointer when the wheel has turned by that many segments.
        const float turn = -float(prize) * SegmentAngle;
        // Fields 3 and 7 are cream, where cream letters could not be read.
        const bool light = prize % 4 == 3 || prize == SpinPrizes::Jackpot;
        // Reaches from the wheel's middle to the rim and turns about its lower end. An offset from
        // its top is thus one from the segments' edge: the amount stands between radii 126 and
        // 170, the coin at 106.
        Box& ray = wheel->Add({.name = "Prize",
            .anchor = float2(0.5f),
            .pivot = float2(0.5f, 0),
            .size = {120, Segments}});
        ray.SetTurn(turn);
        Words(ray, SpinPrizes::FormatShort(SpinPrizes::coins[prize]),
            {{0, 1}, {1, 1}, {0, -58}, {0, -14}},
            {.font = 36, .color = light ? Ink : Cream, .align = Align::Centre, .bold = true});
        AddIcon(ray, "Coin", {60, -78}, 30);
    }
    // The angle outlives the panel, so a wheel built anew stands as the old one did.
    Turn(angle);
    Centred(place, "Pointer", float2(60), {0, Tyre})
        .Owner()
        .Add<PointerMesh>()
        .takesTouches = false;
}

// The free spin, or else the time until the next one and what an advert brings.
void SpinWheelManager::BuildButtons(Box& bar) {
    Stripes(bar, {{0, 1}, {1, 1}, {Corner, -8}, {-Corner, 0}});
    freeSpinButton = Btn(bar, TX::T("FREE SPIN"), {{0, 0}, {1, 1}, {130, 12}, {-130, -20}},
        {.name = "FreeSpin", .color = Gold, .font = 34}, [this] { SpinFree(); });
    freeSpinButton->onEnter = true;
    freeSpinButton->Owner().Add<UIPulse>().amount = 0.02f;

    // Shares the bar with the free spin's button; RefreshUI shows either that or the timer and the
    // advert's button, never both.
    Box& timer = Area(bar, "TimerSet", {{0, 0}, {0.42f, 1}, {20, 8}, {0, -14}});
    timerSet = timer.Owner();
    Words(timer, TX::T("Next free spin"), {{0, 0.58f}, {1, 1}, {0, 0}, {0, -2}},
        {.font = 18, .color = Quiet, .align = Align::Left});
    timerText = Words(timer, "", {{0, 0}, {1, 0.6f}, {0, 0}, {0, 0}},
        {.name = "TimerText", .font = 34, .color = Cream, .align = Align::Left, .bold = true});

    adSpinButton = Btn(bar, TX::T("SPIN AGAIN"), {{0.42f, 0}, {1, 1}, {0, 36}, {-12, -16}},
        {.name = "AdSpin", .color = Green, .font = 24, .icon = "Panels/Watch"},
        [this] { SpinWithAd(); });
    adSpinCountText = Words(bar, "", {{0.42f, 0}, {1, 0}, {0, 8}, {-12, 34}},
        {.name = "AdSpinCount", .font = 18, .color = Quiet, .align = Align::Centre});
}

void SpinWheelManager::BuildResult() {
    // The content is only 700 units wide, so the shade goes 900 beyond it on each side, 2500 in
    // all, to cover what lies around it too.
    Box& panel = Area(*spin.content, "ResultPanel", {{0, 0}, {1, 1}, float2(-900), float2(900)},
        Hex(0x05080F, 0.7f));
    panel.Owner().Add<Group>();
    result.panel = panel.Owner();
    Box& card = Centred(panel, "ResultContent", {540, 380});
    result.content = card;
    resultGlow = AddGlow(card, "Panels/Rays", 900, Gold.WithAlpha(0.45f));
    Box& paper = Plate(card, {{0, 0}, {1, 1}, {0, 0}, {0, 0}});
    resultTitleText = Words(paper, "", {{0, 1}, {1, 1}, {40, -104}, {-40, -30}},
        {.name = "ResultTitle", .font = 54, .color = Red, .align = Align::Centre, .bold = true});
    Area(paper, "Line", {{0, 1}, {1, 1}, {60, -124}, {-60, -110}}, Ink);
    Stripes(paper, {{0, 1}, {1, 1}, {64, -121}, {-64, -113}});
    AddIcon(paper, "Coin", {100, -178}, 84);
    resultAmountText = Words(paper, "", {{0, 1}, {1, 1}, {150, -224}, {-40, -134}},
        {.name = "ResultAmount", .font = 64, .color = Ink, .align = Align::Centre, .bold = true});
    Button& claim = Btn(paper, TX::T("COLLECT"), {{0, 0}, {1, 0}, {110, 34}, {-110, 108}},
        {.name = "ClaimResult", .color = Gold, .font = 32}, [this] { ClaimResult(); });
    claim.onEnter = claim.onEscape = true;
    panel.Owner().SetActive(false);
}

// The badge comes before the test for the panel because it belongs to the home screen. While the
// wheel turns, neither spin button nor the close button can be used.
void SpinWheelManager::RefreshUI() {
    if (freeBadge) freeBadge->Owner().SetActive(canFreeSpin);
    if (!spin.panel) return;
    // Not below 0, even if more were used than the day allows. With 3 used, 2 are left.
    const int left = std::max(MaxAdSpinsPerDay - adSpinsUsed, 0);
    freeSpinButton->Owner().SetActive(canFreeSpin);
    freeSpinButton->interactable = !isSpinning;
    timerSet->SetActive(!canFreeSpin);
    // The countdown returns early in this case and so does not write over it.
    if (timeManipulationDetected) timerText->Set(TX::T("INVALID TIME"));
    adSpinButton->Owner().SetActive(!canFreeSpin);
    adSpinButton->interactable = !isSpinning && left > 0;
    adSpinCountText->Owner().SetActive(!canFreeSpin);
    adSpinCountText->Set(left > 0 ? TX::F("{0} LEFT TODAY", left) : TX::T("COME BACK TOMORROW"));
    closeButton->interactable = !isSpinning;
}

void SpinWheelManager::UpdateTimerToMidnight() {
    if (canFreeSpin || timeManipulationDetected) return;
    // Days are compared, not hours: from 23:59 to 00:01 is a new day. While the wheel turns the
    // change waits for a later call, so that the state is not altered in mid-spin.
    const Date now = Clock::Local();
    // The night may also pass while nobody looks at the wheel.
    if (lastFree && now.DayNumber() > lastFree->DayNumber() && !isSpinning)
        return CheckSpinStatus();
    if (!spin.panel || !spin.panel->Active()) return;
    // The start of today plus one day, which also holds at the end of a month or year.
    const Date midnight = Date(now.Year(), now.Month(), now.Day()).AddDays(1);
    // Whole seconds, with the rest cut off: 18429 is shown as 05:07:09.
    const int64_t left = (midnight.Ticks() - now.Ticks()) / Date::TicksPerSecond;
    timerText->Set(*Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
}
