/*
 * Builds the parts that the telephone's screens share, from the canvas down to single labels, and
 * writes times of day. A screen starts with MakePhoneCanvas, gets its plates from AddPhoneBody and
 * is then filled through the smaller helpers. None of them keeps state: each adds to the box it is
 * given and returns what it made, if anything.
 */
#include "driving/delivery/phone/PhoneKit.h"

#include "app/localisation/LocalizedText.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"

#include <cmath>

Canvas& MakePhoneCanvas(std::string name, int order) {
    constexpr float Highest = 500, ShareOfWindow = 0.95f;
    Canvas& canvas = Canvas::Make(std::move(name), order);
    // 500 / 0.95 is about 526 units, so a telephone 500 units high takes 95 percent of the height.
    canvas.reference = float2(Highest / ShareOfWindow);
    canvas.match = 1;
    return canvas;
}

Image& AddPhoneIcon(Box& parent, PhoneIcon icon, const BoxStyle& style) {
    // Indexed by the enum's value, so both lists must keep the same order.
    constexpr const char* Names[] = {"Back", "Chevron", "Pin", "Verified", "Building", "Clock",
        "Alert", "Chat", "Plane", "Check", "Hourglass", "Mic", "Swoosh", "Accept", "HangUp"};
    Image& image = AddImage(
        parent, {Texture::Packaged(std::string("Driving/Phone/") + Names[int(icon)])}, style);
    if (icon != PhoneIcon::Swoosh) image.aspect = Image::Aspect::Inside;
    image.takesTouches = false;
    return image;
}

BoxStyle Across(std::string name, float top, float height, float margin) {
    return {.name = std::move(name),
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .pos = {0, -top},
        .size = {-2 * margin, height}};
}

Box& AddShape(Box& parent, const BoxStyle& style) {
    Box& panel = parent.Add(style);
    panel.Get<Image>()->takesTouches = false;
    return panel;
}

Text& AddLabel(Box& parent, std::string words, const TextStyle& style) {
    Text& text = AddText(parent, std::move(words), style);
    text.Owner().Add<NoLocalize>();
    return text;
}

Box& AddPhoneBody(Box& parent, const BoxStyle& style, std::span<const PhonePlate> plates) {
    Box& body = parent.Add(style);
    auto& shadow = body.Owner().Add<Shadow>();
    shadow.color = PhoneBlack.WithAlpha(0.55f);
    shadow.distance = float2(4, -6);
    Box* top = &body;
    // Every plate is a child of the body, not of the plate before it, so insets all count from the
    // body's edge. Without plates the body itself becomes the screen.
    for (const PhonePlate& plate : plates) {
        top = &AddShape(body, {.name = "Plate", .color = plate.colour, .corner = plate.corner});
        top->Fill(plate.inset);
    }
    top->Owner().name = "Screen";
    top->Owner().Add<Clip>();
    return *top;
}

void AddStatusIcons(Box& screen, float scale) {
    const auto add = [&](const char* name, float2 pos, float2 size, float alpha, float corner) {
        AddShape(screen, {.name = name,
                             .anchor = {1, 1},
                             .pos = pos * scale,
                             .size = size * scale,
                             .color = PhoneWhite.WithAlpha(alpha),
                             .corner = corner * scale});
    };
    add("Battery", {-18, -10}, {18, 9}, 0.45f, 3);
    add("Fill", {-20.7f, -11.2f}, {14.1f, 6.6f}, 1, 2);
    add("Tip", {-16, -12.5f}, {1.6f, 4}, 0.45f, 0);
    // Heights are 3, 5, 7 and 9. The position rises with the height, so all four bars stand on the
    // same line, 19 units down.
    for (int bar = 0; bar < 4; ++bar) {
        const float height = 2.0f * float(bar) + 3;
        add("Signal", {4.0f * float(bar) - 53.2f, height - 19}, {2.8f, height}, 1, 0.6f);
    }
}

std::string TimeText(double hours) {
    // Rounding down brings negative hours into the day too: -1 becomes 23, and 25.5 becomes 1.5,
    // shown as "01:30".
    hours -= std::floor(hours / 24) * 24;
    const int hour = int(hours);
    // Minutes are cut, not rounded, so they never reach 60.
    return NumberText(hour, "00") + ":" + NumberText(int((hours - hour) * 60), "00");
}

std::string TimeText() {
    return DateText(Clock::Local(), "HH:mm");
}
