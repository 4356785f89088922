// Somebody drives a lap of the test track with the arrow keys, in a company grown elsewhere:
//   record_lap /tmp/lap- ~/.local/share/Kelvane 4 "1 0 5"
// It takes a picture every so many seconds, in each of these views in turn, writes what is heard to
// lap.ogg, and prints how it went.
#include "app/start/StartHooks.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/test_drive/CorvaTestDrive.h"
#include "content/sounds/maker/OggFile.h"
#include "content/test_track/Course.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/SavePicture.h"
#include "engine/physics/Vehicle.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"
#include "tools/drives/Listen.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Pilot.h"
#include "vehicles/driving/VehicleInput.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <map>
#include <optional>
#include <sstream>

namespace {

constexpr float Frame = 1 / 50.0f;

// What the ear hears, mixed as the sound device would.
class Tape {
public:
    explicit Tape(double seconds) : track(seconds) {}

    void Record() {
        constexpr auto PerFrame = size_t(Frame * Track::Rate);
        if (at + PerFrame > track.samples.size()) return;
        for (const Voice& voice : Sounds::Heard()) {
            const std::vector<float>& samples = Unpacked(*voice.recording);
            if (samples.empty()) continue;
            auto& place = places.try_emplace(voice.id, voice.position * Track::Rate).first->second;
            for (size_t i = 0; i < PerFrame; ++i, place += voice.pitch) {
                if (place + 1 >= double(samples.size())) {
                    if (!voice.loop) break;
                    place = std::fmod(place, double(samples.size() - 1));
                }
                const auto next = size_t(place);
                track.samples[at + i] += voice.volume * Blend(samples[next], samples[next + 1],
                                                            float(place - double(next)));
            }
        }
        at += PerFrame;
    }
    std::span<const float2> Latest() const {  // a fifth of a second
        const size_t count = std::min(at, size_t(Track::Rate / 5));
        return std::span(track.samples).subspan(at - count, count);
    }
    float Peak() const {
        float peak = 0;
        for (const float2& sample : track.samples)
            peak = std::max(peak, std::abs(sample.x));
        return peak;
    }
    bool Save(const std::string& path) {
        track.samples.resize(at);
        return WriteOgg(path, track);
    }

private:
    const std::vector<float>& Unpacked(const Recording& recording) {
        const auto [found, isNew] = unpacked.try_emplace(&recording);
        if (isNew) {
            const auto shared = std::make_shared<const Recording>(recording);
            const std::vector<int16_t> both = RecordingReader(shared).Read(
                size_t(recording.length * Track::Rate) * 2);
            for (size_t i = 0; i + 1 < both.size(); i += 2)
                found->second.push_back(float(both[i] + both[i + 1]) / 65'536);
        }
        return found->second;
    }

    Track track;
    size_t at = 0;
    std::map<int, double> places;  // in samples, by the voice's id
    std::map<const Recording*, std::vector<float>> unpacked;
};

// Somebody with the arrow keys.
class Player {
public:
    explicit Player(Vehicle& bus) : bus(bus), pilot(bus) {
        pilot.sideways = 2.2f;  // so that passengers stay in their seats
        pilot.braking = 1.8f;
        pilot.fastest = 26;
    }

    size_t At() const { return Course::Nearest(bus.Owner().Position() - Course::Offset); }
    void Drive() {
        const size_t at = At();
        const float ahead = 7 + 0.75f * std::max(bus.Speed(), 2.0f);
        Turn(pilot.SteerTo(Course::Lane(at + size_t(ahead)) + Course::Offset));
        std::vector<float3> line;
        for (size_t metres = 0; metres < 240; metres += 6)
            line.push_back(Course::Lane(at + metres));
        const float most = pilot.SpeedOn(line);
        Hold(Key::Up, bus.Speed() < most - 0.5f);
        Hold(Key::Space, bus.Speed() > most + 0.8f);
    }
    // Backs the bus into the middle bay beside the straight. Answers how far from its middle the
    // rear axle has come to rest, or nothing while it is on its way.
    std::optional<float> Park() {
        constexpr float Radius = 13, RoadAt = -231, Ends = -247.3f, Bay = -1.9f, RearAxle = -2.98f;
        const float bay = (Course::Bays.from.y + Course::Bays.to.y) / 2 + Bay;
        const float3 axle = bus.Owner().ToWorld({0, 0, RearAxle}) - Course::Offset;
        if (axle.x < Ends || stands > 3) {
            Release();
            Hold(Key::Space, true);
            return std::abs(axle.z - bay);
        }
        stands = std::abs(bus.Speed()) < 0.05f ? stands + Frame : 0;
        // Down the road, round a quarter of a circle, and straight on into the bay.
        const auto way = [&](float along) {
            const float arc = Radius * 1.5708f, down = 8;
            if (along < down) return float2(RoadAt, bay + Radius + down - along);
            const float turn = std::min((along - down) / Radius, 1.5708f);
            const float2 round(
                RoadAt - Radius * (1 - std::cos(turn)), bay + Radius * (1 - std::sin(turn)));
            return round - float2(std::max(along - down - arc, 0.0f), 0);
        };
        while (onWay < 60 && glm::distance(way(onWay), float2(axle.x, axle.z)) < 3.2f)
            onWay += 0.1f;
        const float2 next = way(onWay);
        Turn(pilot.SteerTo(float3(next.x, axle.y, next.y) + Course::Offset));
        Hold(Key::Down, bus.Speed() > -1.4f);
        return {};
    }
    void Release() {
        for (const Key key : {Key::Right, Key::Left, Key::Up, Key::Down, Key::Space})
            Hold(key, false);
    }

private:
    void Turn(float wanted) {
        const float now = bus.Get<VehicleInput>()->Steer;
        Hold(Key::Right, wanted > 0.03f && now < wanted);
        Hold(Key::Left, wanted < -0.03f && now > wanted);
    }
    void Hold(Key key, bool down) {
        if (Input::Held(key) != down) Input::PressKey(key, down);
    }

    Vehicle& bus;
    Pilot pilot;
    float onWay = 0, stands = 0;  // while it parks: metres and seconds
};

void Write(const std::string& path) {
    Graphics::Draw(Canvas::Quads());
    SavePicture(path);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 5) return 2;
    const std::string out = arguments[1], save = arguments[2];
    const double between = std::atof(arguments[3]);
    std::istringstream words(arguments[4]);
    const std::vector<int> views{std::istream_iterator<int>(words), {}};
    const std::string model = count > 5 ? arguments[5] : "";

    PrepareDriver();
    Clock::Hold(Clock::Utc());
    Device::Now().screen = {1280, 720};
    if (!Graphics::Open({.width = 1280, .height = 720})) return 1;
    const auto data = std::filesystem::temp_directory_path() / ("lap" + std::to_string(getpid()));
    std::filesystem::copy(save, data, std::filesystem::copy_options::recursive);
    Files::SetDataFolder(data.string());
    Preferences::SetInt("corva_gfx", 2);
    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (!Scenes::LoadNow("Play")) return 1;
    World::Step(Frame);

    const auto& buses = CorvaSim::I->S.buses;
    const auto wanted = std::ranges::find(buses, model, &BusState::model);
    CorvaTestDrive::Begin((wanted == buses.end() ? *buses.begin() : *wanted).uid);
    for (int i = 0; i < 300; ++i) {
        Scenes::FinishMaking();
        World::Step(Frame);
    }
    CorvaTestDrive& drive = *CorvaTestDrive::I;
    if (drive.IsNight()) drive.ToggleNight();
    Vehicle& bus = *drive.Driven();
    Player pilot(bus);

    drive.Eye().mode = DriveCamera::Mode(views.at(0));

    constexpr double Longest = 300;
    Tape tape(Longest);
    double nextPicture = 0, nextLine = 0, lean = 0, rises = 0;
    int taken = 0;
    size_t driven = 0;
    float fastest = 0;
    float3 before = bus.Body().Velocity();
    double time = 0;
    for (size_t last = pilot.At(); time < Longest && driven < Course::Line().size();
         time += Frame) {
        pilot.Drive();
        World::Step(Frame);
        tape.Record();
        const size_t at = pilot.At();
        driven += (at + Course::Line().size() - last) % Course::Line().size() < 100
                      ? (at + Course::Line().size() - last) % Course::Line().size()
                      : 0;
        last = at;
        fastest = std::max(fastest, bus.Speed());
        lean = std::max(lean, double(std::abs(AngleBetween(0, EulerOf(bus.Body().Turn()).z))));
        rises = std::max(rises, double(std::abs(bus.Body().Velocity().y - before.y) / Frame));
        before = bus.Body().Velocity();
        if (time >= nextLine) {
            nextLine += 5;
            const float3 aside = bus.Owner().Position() - Course::Offset - Course::Lane(at);
            std::printf("%5.0f s  at %4zu m  %4.1f km/h  gear %d  %4.0f rpm  %4.1f m off its lane  "
                        "fires at %2.0f Hz, loudest %3.0f Hz  %5.1f dB\n",
                time, at, bus.Speed() * 3.6f, bus.Gear(), bus.Rpm(), std::hypot(aside.x, aside.z),
                bus.Rpm() / 20, LoudestTone(tape.Latest()), Decibels(tape.Latest()));
        }
        if (between > 0 && time >= nextPicture) {
            nextPicture += between;
            drive.Eye().mode = DriveCamera::Mode(views[taken % views.size()]);
            for (int i = 0; i < 3; ++i)
                World::Step(0.001f);
            char name[32];
            std::snprintf(name, sizeof name, "%03d.png", ++taken);
            Write(out + name);
        }
    }
    pilot.Release();
    const double lap = time;
    std::printf("A lap in %.0f s, at most %.0f km/h; the bus leant by %.1f degrees and was thrown "
                "up by %.1f m/s2\n",
        time, fastest * 3.6f, lean, rises);
    // The lap ends beyond the bays: it stops, and backs into the middle one.
    for (; std::abs(bus.Speed()) > 0.02f; time += Frame) {
        Input::PressKey(Key::Space, true);
        World::Step(Frame);
    }
    Input::PressKey(Key::Space, false);
    World::Step(Frame);
    std::optional<float> aside;
    for (; !aside && time < lap + 120; time += Frame) {
        aside = pilot.Park();
        World::Step(Frame);
        tape.Record();
        if (between > 0 && time >= nextPicture) {
            nextPicture += between;
            Write(out + "park-" + std::to_string(int(time - lap)) + ".png");
        }
    }
    std::printf(
        "Parked backwards after %.0f s, %.2f m from the middle of the bay, %.1f degrees askew\n",
        time - lap, aside.value_or(99), AngleBetween(90, EulerOf(bus.Body().Turn()).y));
    std::printf("The loudest moment reaches %.2f\n", tape.Peak());
    const bool saved = tape.Save(out + "lap.ogg");
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(data);
    return saved ? 0 : 1;
}
