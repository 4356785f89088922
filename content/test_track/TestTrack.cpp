#include "content/test_track/TestTrack.h"

#include "content/buses/Buses.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/test_track/Track.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "vehicles/driving/EngineSound.h"
#include "vehicles/driving/Figures.h"

namespace {

class Driver : public Component {
public:
    Ref<Vehicle> vehicle;
    Ref<EngineSound> sound;
    Ref<Text> display;

    void OnFrame(float dt) override {
        if (Input::Down(Key::N)) vehicle->neutral = !vehicle->neutral;
        if (Input::Down(Key::H)) vehicle->handbrake = 1 - vehicle->handbrake;
        float steer = Input::AxisRaw("Horizontal"), throttle = Input::AxisRaw("Vertical");
        if (Preferences::GetInt("pilot", 0)) Follow(steer, throttle);
        vehicle->steer = MoveTowards(vehicle->steer, steer, 3 * dt);
        vehicle->throttle = MoveTowards(vehicle->throttle, throttle, 3 * dt);
        vehicle->brake = MoveTowards(vehicle->brake, Input::Held(Key::Space), 6 * dt);

        sound->rpm = vehicle->Rpm();
        sound->load = vehicle->EngineLoad();
        char text[64];
        std::snprintf(text, sizeof text, "%.0f km/h   gear %d   %.0f rpm",
            std::abs(vehicle->Speed()) * 3.6f, vehicle->Gear(), vehicle->Rpm());
        display->Set(text);
    }

private:
    void Follow(float& steer, float& throttle) {
        const RigidBody& body = vehicle->Body();
        const float speed = vehicle->Speed();
        const size_t here = Track::Nearest(body.Place());
        const auto ahead = [&](float metres) { return Track::Lane(here + size_t(metres)); };
        const auto side = [&](float metres) {
            return glm::inverse(body.Turn()) * (ahead(metres) - body.Place());
        };
        const float3 aim = side(9 + speed * 0.6f);
        const float bend = 2 * aim.x / glm::dot(aim, aim);
        const float most = std::min(
            48.0f, glm::degrees(std::atan(6.4f * 4 / std::max(speed * speed, 1.0f))));
        steer = std::clamp(glm::degrees(std::atan(6.4f * bend)) / most, -1.0f, 1.0f);

        // As fast as the sharpest bend within sight allows.
        float allowed = 25;
        for (float metres = 0; metres < 110; metres += 5) {
            const float3 a = ahead(metres), b = ahead(metres + 8), c = ahead(metres + 16);
            const float turn = glm::radians(std::abs(SignedAngle(b - a, c - b, {0, 1, 0}))) / 8;
            const float there = std::sqrt(2.2f / std::max(turn, 0.001f));
            allowed = std::min(allowed, std::sqrt(there * there + 2 * 1.5f * metres));
        }
        throttle = std::clamp((allowed - speed) * 0.7f, -0.6f, 1.0f);
        if (throttle < 0 && throttle > -0.15f) throttle = 0;
    }
};

// The dark ground under a bus. It lies on the road while the body leans.
class GroundShade : public Component {
public:
    Ref<Vehicle> vehicle;

    void OnLate(float) override {
        float3 middle(0), ahead(0), right(0);
        for (const Ref<Wheel>& wheel : vehicle->Wheels()) {
            const float3 hub = wheel->Owner().LocalPosition();
            const float3 foot = wheel->look->Position() - vehicle->Owner().Up() * wheel->radius;
            middle += foot / float(vehicle->Wheels().size());
            ahead += foot * (hub.z > 0 ? 1.0f : -1.0f);
            right += foot * (hub.x > 0 ? 1.0f : -1.0f);
        }
        const float3 up = Unit(glm::cross(ahead, right));
        Owner().SetPose(middle + up * 0.02f, LookAlong(ahead, up) * Euler(90, 0));
    }
};

class ChaseCamera : public Component {
public:
    Ref<Vehicle> vehicle;
    int view = 0;

    void OnLate(float dt) override {
        if (Input::Down(Key::C)) view = (view + 1) % 3;
        const Object& bus = vehicle->Owner();
        if (const int wanted = Preferences::GetInt("view", -1); wanted >= 0) view = wanted;
        if (view == 1)
            return Owner().SetPose(bus.ToWorld({0.6f, 2.45f, 4.45f}), bus.Rotation() * Euler(8, 0));
        if (view == 2) {
            const float3 eye = bus.ToWorld({6, 2.2f, 13});
            return Owner().SetPose(eye, LookAlong(bus.ToWorld({0, 1.6f, 1}) - eye));
        }
        heading = BlendAngle(heading, EulerOf(bus.Rotation()).y, 3 * dt);
        const float3 middle = bus.Position() + float3(0, 2.2f, 0);
        Owner().SetPose(middle + Euler(0, heading) * float3(0, 3.4f, -15), Euler(11, heading));
    }

private:
    float heading = 0;
};

Object& ShowGround(Scene& scene, const std::string& name, bool solid = true) {
    const Ref<Mesh> mesh = Mesh::Named(name);
    Object& object = scene.Add(name);
    object.Add<MeshRenderer>(mesh, Material::Shared("ground", "Ground")).SetShadows(false, true);
    if (solid) object.Add<MeshCollider>(mesh->Data().positions, mesh->Data().indices);
    return object;
}

Vehicle& PlaceCoach() {
    Object& coach = *Place("Corva/Buses/exec");
    coach.tag = "Player";
    const VehicleFigures& figures = FiguresOf("Coach");
    auto& hull = *coach.Get<BoxCollider>();
    hull.size.y -= 0.45f;  // the wheels carry it, not its floor
    hull.centre.y += 0.225f;
    auto& vehicle = coach.Add<Vehicle>(figures);
    coach.Child("BlobShadow")->Add<GroundShade>().vehicle = vehicle;

    for (Object* part : coach.Child("exec")->Children()) {
        if (part->name.starts_with("Wheel")) vehicle.wheelLooks.push_back(part);
    }
    constexpr size_t Start = 60;
    coach.SetPose(Track::Lane(Start), LookAlong(Track::Lane(Start + 4) - Track::Lane(Start)));
    return vehicle;
}

void PlaceTrees(Scene& scene) {
    const auto& line = Track::Line();
    for (size_t i = 0; i < line.size(); i += 17) {
        for (const int side : {-1, 1}) {
            const float away = 9 + 16 * Noise({float(i) * 1.7f, side * 5.0f});
            const float3 right = glm::cross(
                float3(0, 1, 0), Unit(line[(i + 1) % line.size()] - line[i]));
            const float3 place = line[i] + right * (side * away);
            if (glm::distance(line[Track::Nearest(place)], place) < 8.5f) continue;
            Object& tree = scene.Add("Tree");
            tree.SetPose(place + float3(0, -0.7f, 0), Euler(0, float(i) * 37));
            tree.Add<MeshRenderer>(Mesh::Named(i * 7 % 3 ? "Tree" : "Palm"),
                std::vector{
                    Material::Shared("leaf", "Leaves"), Material::Shared("solid", "Solid")});
        }
    }
}

MeshData MakeTree(bool palm) {
    Plants plants;
    plants.detail = 0.3f;
    palm ? plants.AddPalm(float3(0), 10, 3) : plants.AddShadeTree(float3(0), 8, 1);
    return WithParts(palm ? "Palm" : "Tree", {&plants.leaves, &plants.wood});
}

}  // namespace

std::vector<Asset> TestTrackAssets() {
    AddBusTemplates();
    std::vector<Asset> assets = BusAssets({"exec"});
    assets.push_back(MeshAsset("Road", Track::MakeRoad));
    assets.push_back(MeshAsset("Land", Track::MakeLand));
    assets.push_back(MeshAsset("Hills", [] { return MakeLand({.from = 380}); }));
    assets.push_back(MeshAsset("Tree", [] { return MakeTree(false); }));
    assets.push_back(MeshAsset("Palm", [] { return MakeTree(true); }));
    for (const EngineSound::Loop& loop : EngineSound::Loops)
        assets.push_back(SoundAsset(std::string(loop.sound)));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("day"));
    return assets;
}

void BuildTestTrack(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Day();
    AddSun(scene)->castsShadow = true;
    ShowGround(scene, "Road");
    ShowGround(scene, "Land");
    ShowGround(scene, "Hills", false).SetPosition({0, -30, 0});  // the land ends above them
    PlaceTrees(scene);

    Object& eye = scene.Add("Camera");
    eye.tag = "MainCamera";
    eye.Add<Camera>().fieldOfView = 50;
    eye.Add<SoundListener>();
    Vehicle& vehicle = PlaceCoach();
    eye.Add<ChaseCamera>().vehicle = vehicle;
    auto& driver = vehicle.Owner().Add<Driver>();
    driver.vehicle = vehicle;
    driver.sound = vehicle.Owner().Add<EngineSound>();
    Box& screen = *Canvas::Make("Dashboard").Get<Box>();
    driver.display = AddText(screen, "",
        {.anchor = {1, 0},
            .pos = {-24, 20},
            .size = {520, 36},
            .font = 26,
            .align = Align::BottomRight,
            .bold = true});
}
