// Drives every kind of vehicle through the same tests and prints what came of it.

#include "engine/base/Clock.h"
#include "vehicles/driving/Ride.h"

#include <cstdio>

namespace {

// One line for each figure, one column for each vehicle.
struct Line {
    std::string drive, what;
    std::vector<float> values;
};
std::vector<Line> table;
std::string drive;
void Note(const std::string& what, float value) {
    if (!what.starts_with(' ')) drive = what;
    auto line = std::ranges::find_if(
        table, [&](const Line& each) { return each.drive == drive && each.what == what; });
    if (line == table.end()) line = table.insert(line, {drive, what, {}});
    line->values.push_back(value);
}

void Stand(const VehicleFigures& figures) {
    Ride ride(figures);
    float trembles = 0;
    for (ride.seconds = 0; ride.seconds < 30; ride.Go())
        trembles = std::max(trembles, glm::length(ride->Body().Velocity()));
    Note("standing for 30 s, moved, mm", ride.Moved() * 1000);
    Note("  sunk, mm", -ride.Place().y * 1000);
    Note("  trembles, mm/s", trembles * 1000);
}

void SpeedUpAndStop(const VehicleFigures& figures) {
    Ride ride(figures);
    ride.SpeedUp(50 * Kmh);
    const float to50 = ride.seconds;
    Note("0 to 50 km/h, s", to50);
    Note("  raises its nose, degrees", ride.mostPitch);
    ride.SpeedUp(80 * Kmh);
    Note("0 to 80 km/h, s", ride.seconds + to50);

    ride.SpeedUp(81 * Kmh);
    while (ride->Speed() > 80 * Kmh)
        ride->throttle = 0, ride.Go();
    ride.start = ride.Place();
    ride.seconds = ride.mostPitch = 0;
    ride->brake = 1;
    float strong = 0;
    while (ride->Speed() > 0.05f) {
        const float speed = ride->Speed();
        ride.Go();
        if (!strong && (speed - ride->Speed()) / Ride::Step > 5) strong = ride.seconds;
    }
    Note("80 to 0 km/h, m", ride.Moved());
    Note("  brakes by 5 m/s2 after, s", strong);
    Note("  dives, degrees", ride.mostPitch);
}

void Coast(const VehicleFigures& figures) {
    Ride ride(figures);
    ride.SpeedUp(80 * Kmh);
    ride->throttle = 0;
    ride.Wait(1);
    const float speed = ride->Speed();
    ride.Wait(4);
    Note("foot off at 80 km/h, m/s2", (speed - ride->Speed()) / 4);
}

void Circle(const VehicleFigures& figures, const std::string& name, float radius, float speed) {
    Ride ride(figures);
    for (int i = 0; i < 3000; i++) {
        if (i == 2000) ride.Forget();
        ride.HoldSpeed(speed);
        ride.HoldRadius(radius);
        ride.Go();
    }
    Note(name + ", sideways m/s2", ride.mostSideways);
    Note("  leans, degrees", ride.mostLean);
    Note("  lightest wheel, share", ride.leastPressure);
}

void TearRound(const VehicleFigures& figures) {
    Ride ride(figures);
    ride->steer = 1;
    ride->throttle = 1;
    ride.Wait(40);
    Note("full lock and full throttle, km/h", ride->Speed() / Kmh);
    Note("  leans, degrees", ride.mostLean);
}

void Slalom(const VehicleFigures& figures) {
    Ride ride(figures);
    ride.SpeedUp(60 * Kmh);
    for (ride.seconds = 0; ride.seconds < 20;) {
        ride.HoldSpeed(60 * Kmh);
        ride->steer = std::sin(ride.seconds * 2) > 0 ? 1 : -1;
        ride.Go();
    }
    Note("slalom at 60, sideways m/s2", ride.mostSideways);
    Note("  leans, degrees", ride.mostLean);
    Note("  lightest wheel, share", ride.leastPressure);
}

void Swerve(const VehicleFigures& figures) {
    Ride ride(figures);
    ride.SpeedUp(85 * Kmh);
    for (const float steer : {1.0f, -1.0f, 1.0f}) {
        ride->steer = steer;
        ride.Wait(1.5f);
    }
    ride->steer = 0;
    ride->brake = 1;
    ride.Wait(8);
    Note("swerving at 85, leans, degrees", ride.mostLean);
    Note("  stands afterwards, degrees", std::abs(ride.Lean()));
}

void Kerb(const VehicleFigures& figures) {
    Ride ride(figures, {.build = [](Scene& scene) {
        AddBox(scene, {0, 0.05f, 60}, {200, 0.2f, 80});
    }});
    for (ride.seconds = 0; ride.seconds < 30 && ride.Place().z < 50;) {
        ride.HoldSpeed(10 * Kmh);
        ride.Go();
    }
    ride->throttle = 0, ride->brake = 1;
    ride.Wait(4);
    Note("kerb of 15 cm at 10 km/h, up m/s2", ride.mostRise);
    Note("  stands too high by, mm", (ride.Place().y - 0.15f) * 1000);
}

void Hill(const VehicleFigures& figures) {
    Ride ride(figures, {.pitch = -glm::degrees(std::atan(0.12f))});
    ride.Wait(20);
    Note("12 % slope, crept in 20 s, mm", ride.Moved() * 1000);
    ride->throttle = 1;
    float back = 0;
    for (ride.seconds = 0; ride.seconds < 10; ride.Go())
        back = std::min(back, ride.Place().z - ride.start.z);
    Note("  rolls back, mm", -back * 1000);
    Note("  after 10 s, km/h", ride->Speed() / Kmh);
    int shifts = 0;
    for (ride.seconds = 0; ride.seconds < 60;) {
        const int gear = ride->Gear();
        ride.Go();
        shifts += gear != ride->Gear();
    }
    Note("  gear changes in the next minute", shifts);
    Note("  climbs at, km/h", ride->Speed() / Kmh);
}

void Tilt(const VehicleFigures& figures) {
    float tilt = 20;
    for (; tilt < 50; tilt += 1) {
        Ride ride(figures, {.roll = tilt});
        for (Wheel* wheel : FindAll<Wheel>())
            wheel->grip = 5;
        ride.Wait(10);
        if (std::abs(ride.Lean()) > tilt + 25) break;
    }
    Note("tips over on a slope of, degrees", tilt);
}

// Backwards round a quarter of a circle, into a bay 4.4 m wide.
void Park(const VehicleFigures& figures) {
    Ride ride(figures);
    if (ride.trailer) {  // which takes a better driver than this one
        for (const char* what :
            {"reversing into a bay, s", "  beside the middle, cm", "  askew, degrees"})
            Note(what, NAN);
        return;
    }
    const float rear = figures.axles.back().place;
    constexpr float Bay = -16;  // the z of its middle line, which it enters along x
    for (ride.seconds = 0; ride.seconds < 90;) {
        // Towards a point of the line that always lies a little behind the rear axle.
        const float3 axle = ride->Body().ToWorld({0, 0, rear});
        const float3 aim = {std::min(axle.x, 0.0f) - 6, 0, Bay};
        const float3 local = glm::inverse(ride->Body().Turn()) * (aim - axle);
        const float bend = 2 * local.x / glm::dot(local, local);
        const float base = figures.axles[0].place - rear;
        const bool there = axle.x < -30;
        ride->throttle = there ? 0 : -std::clamp(1.5f + ride->Speed(), 0.0f, 0.5f);
        ride->brake = there;
        ride->steer = std::clamp(glm::degrees(std::atan(base * bend)) / figures.lock, -1.0f, 1.0f);
        ride.Go();
        if (there && std::abs(ride->Speed()) < 0.01f) break;
    }
    Note("reversing into a bay, s", ride.seconds);
    Note("  beside the middle, cm", std::abs(ride->Body().ToWorld({0, 0, rear}).z - Bay) * 100);
    Note("  askew, degrees", std::abs(AngleBetween(90, ride.Heading())));
}

// Frames come as they like, and the picture still glides.
void Glide(const VehicleFigures& figures) {
    Ride ride(figures);
    ride.SpeedUp(80 * Kmh);
    ride->throttle = 0.5f;
    ride.Wait(1);
    float uneven = 0;
    for (int i = 0; i < 300; i++) {
        const float seconds = i % 3 ? 0.005f : 0.011f, before = ride->Owner().Position().z;
        World::Step(seconds);
        const float moved = ride->Owner().Position().z - before;
        if (i > 5) uneven = std::max(uneven, std::abs(moved - ride->Speed() * seconds));
    }
    Note("at 80 km/h in uneven frames, off by mm", uneven * 1000);
}

void TimeSteps(const VehicleFigures& figures) {
    Ride ride(figures);
    ride->throttle = 1;
    const double begin = Clock::SinceStart();
    ride.Wait(40);
    Note("one physics step, ms",
        static_cast<float>((Clock::SinceStart() - begin) / 40 * Ride::Step * 1000));
}

}  // namespace

int main() {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        Stand(figures);
        SpeedUpAndStop(figures);
        Coast(figures);
        Circle(figures, "roundabout of 12 m at 20 km/h", 12, 20 * Kmh);
        Circle(figures, "bend of 100 m at 60 km/h", 100, 60 * Kmh);
        TearRound(figures);
        Slalom(figures);
        Swerve(figures);
        Kerb(figures);
        Hill(figures);
        Park(figures);
        Tilt(figures);
        Glide(figures);
        TimeSteps(figures);
    }

    std::printf("%-46s", "");
    for (const VehicleFigures& figures : AllVehicleFigures())
        std::printf("%14s", std::string(figures.name).c_str());
    for (const auto& [drive, what, values] : table) {
        std::printf("\n%-46s", what.c_str());
        for (const float value : values)
            std::isnan(value) ? std::printf("%14s", "-") : std::printf("%14.2f", value);
    }
    std::printf("\n");
}
