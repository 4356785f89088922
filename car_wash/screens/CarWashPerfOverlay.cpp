#include "car_wash/screens/CarWashPerfOverlay.h"

#include "app/graphics/CorvaGraphics.h"
#include "car_wash/screens/WashKit.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"

#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>

namespace {

constexpr const char* Names[] = {"LOW", "MEDIUM", "HIGH"};

std::string Fixed(float value, int decimals) {
    char text[32];
    std::snprintf(text, sizeof text, "%.*f", decimals, double(value));
    return text;
}

// All that the game holds, and what of it is its own things.
int64_t ResidentBytes() {
    int64_t pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * sysconf(_SC_PAGESIZE);
}
std::string Megabytes(int64_t bytes) {
    return std::to_string(bytes / 1'048'576);
}

}  // namespace

void CarWashPerfOverlay::OnStart() {
    const Device& device = Device::Now();
    sessionStart = Clock::RealTime();
    drawn = Graphics::Drawn();
    Log("\n=== session " + DateText(Clock::Local(), "yyyy-MM-dd HH:mm:ss") + " " +
        (device.graphicsCard ? "graphics card" : "no graphics card") + " RAM " +
        std::to_string(device.memoryMb) + "MB ===\n");
    BuildStrip();
}

// Below the money and as wide, where it covers nothing, and behind all panels.
void CarWashPerfOverlay::BuildStrip() {
    constexpr float Width = 292, Top = -176, TextHeight = 50;
    Box& screen = *Canvas::Make("Performance", 1).Get<Box>();
    strip = screen.Owner();
    Box& line = screen.Add(
        {.pos = {16, Top}, .size = {Width, TextHeight}, .color = Colour{0, 0, 0, 0.55f}});
    line.Get<Graphic>()->takesTouches = false;
    label = &AddText(line, "", {.pos = {8, -5}, .size = {Width - 16, TextHeight - 8}});
    for (int level = 0; level < std::ssize(Names); ++level) {
        AddButton(screen, std::string(Names[level]).substr(0, level == 1 ? 3 : 4),
            {.pos = {62 + 100 * float(level), Top - TextHeight - 26},
                .size = {92, 40},
                .color = wash::Card},
            [this, level] {
                WashSounds::Click();
                if (quality) quality->Apply(CarWashQuality::Level(level));
                Mark(Names[level]);
            });
    }
    strip->SetActive(show);
}

void CarWashPerfOverlay::Toggle() {
    show = !show;
    strip->SetActive(show);
}

void CarWashPerfOverlay::Mark(const std::string& preset) {
    Log("-> preset " + preset + "\n");
    count = idx = 0;
}

// Frames in which nothing was drawn belong to the next picture.
void CarWashPerfOverlay::OnFrame(float) {
    constexpr float ShowSeconds = 0.5f, LogSeconds = 10;
    const float dt = Clock::RealFrameTime();
    sinceDrawn += dt;
    if (std::exchange(drawn, Graphics::Drawn()) != Graphics::Drawn()) {
        times[size_t(idx)] = std::exchange(sinceDrawn, 0);
        idx = (idx + 1) % N;
        count = std::min(count + 1, N);
    }
    if ((uiTimer += dt) >= ShowSeconds) {
        uiTimer = 0;
        line = Build();
        label->Set(line);
    }
    if ((logTimer += dt) >= LogSeconds) {
        logTimer = 0;
        Log(std::to_string(int(Clock::RealTime() - sessionStart)) + "s " + line + "\n");
    }
}

std::string CarWashPerfOverlay::Build() const {
    constexpr float Usual = 0.033f;
    float sum = 0, worst = 0, second = 0;
    for (int i = 0; i < count; ++i) {
        const float time = times[size_t(i)];
        sum += time;
        second = std::max(second, std::min(worst, time));
        worst = std::max(worst, time);
    }
    const float average = count > 0 ? sum / float(count) : Usual, slow = (worst + second) / 2;
    return "FPS " + Fixed(1 / average, 1) + "  low " + (slow > 0 ? Fixed(1 / slow, 0) : "-") +
           "  " + Fixed(average * 1000, 1) + "ms  max " + Fixed(worst * 1000, 0) + "ms  MEM " +
           Megabytes(ResidentBytes()) + "MB (heap " + Megabytes(int64_t(mallinfo2().uordblks)) +
           ")  Q " + (quality ? Names[int(quality->level)] : "-");
}

// Without it the game goes on all the same.
void CarWashPerfOverlay::Log(const std::string& text) const {
    Files::Append(Files::InData(LogName), text);
}
