#include "content/town/traffic/Templates.h"

#include "content/bodies/LampGlow.h"
#include "content/bodies/Scooter.h"
#include "content/shapes/Shade.h"
#include "content/town/traffic/Loads.h"
#include "content/town/traffic/Motorcycle.h"
#include "content/town/traffic/Semitrailer.h"
#include "content/town/traffic/TownCars.h"
#include "content/trucks/TruckPaint.h"
#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/LeansIntoBends.h"
#include "driving/town/traffic/LiveryRandom.h"
#include "driving/town/traffic/SmartTrafficLamp.h"
#include "driving/town/traffic/SwingingTrailer.h"
#include "driving/town/traffic/TrafficLamps.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/PlacedSound.h"
#include "places/Layers.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float NearHeight = 0.11f, FarHeight = 0.006f;  // shares of the picture's height
constexpr float SensorMargin = 0.1f;  // beside what one drives, or each neighbour would be ahead

// Four of the first folder, which has most copies of each: they are everywhere.
constexpr Motorcycle Motorcycles[] = {
    {0xB3262D, 0x2E5E4E, 0x1E2024},
    {0x1E2024, 0x3E8E4F, 0x3E8E4F, Motorcycle::Passenger},
    {0xE8E6E0, 0x35507A, 0xC65A2E},
    {0x2B4F8A, 0xD07A2B, 0xE8E6E0, Motorcycle::Box},
};

const std::string Folder = "Livery/";

std::string NameOf(const std::string& kind, size_t number) {
    return kind + " " + std::to_string(number + 1);
}
std::string KindOf(const std::string& name) {
    return name.substr(0, name.rfind(' '));
}

// What all that drive by themselves have: they look different, but drive alike.
class Placer {
public:
    explicit Placer(Object& root) : root(root), kind(KindOf(root.name)) {
        root.tag = "Car";
        root.SetLayer(Layers::Traffic);
    }

    // From above the ground, which it never touches.
    void AddBox(float halfWidth, float height, float front, float back) {
        constexpr float Clearance = 0.3f;
        auto& box = root.Add<BoxCollider>();
        box.centre = {0, (height + Clearance) / 2, (front + back) / 2};
        box.size = {2 * halfWidth, height - Clearance, front - back};
        root.Add<CarController>().centreOfMass = {0, -0.8f, 0};
        root.Add<CarAIController>().sensorRadius = halfWidth - SensorMargin;
    }

    void SetDrive(float mass, float pull, float topSpeed, float2 axles, float radius, float track) {
        auto& drive = *root.Get<CarController>();
        drive.mass = mass;
        drive.topSpeed = topSpeed;
        drive.fullTorque = mass * pull * radius;
        drive.downforce = 0.2f * mass;
        for (int i = 0; i < 4; ++i) {
            drive.wheels[i].radius = radius;
            drive.wheels[i].hub = {i % 2 ? track : -track, radius, i < 2 ? axles.x : axles.y};
        }
    }

    MeshRenderer& Show(Object& parent, const char* part, const std::string& mesh,
        Ref<Material> material = Material::Shared("solid", "Solid")) {
        auto& renderer = parent.Add(part).Add<MeshRenderer>(Mesh::Named(mesh), material);
        renderer.SetShadows(false, true);
        return renderer;
    }

    // The model in both details, and all its lamps.
    void AddModel(Object& parent) {
        MeshRenderer& body = Show(parent, "Body", root.name);
        body.SetShadows(true, true);
        const Ref<Material> lit = CarLights::Glow(Material::Shared("solid", "Solid"));
        auto& lamps = root.Add<TrafficLamps>();
        Object& byNight = parent.Add("By night");
        MeshRenderer& night = Show(byNight, "Night lamps", kind + " lamps", lit);
        MeshRenderer& brake = Show(parent, "Brake lamps", kind + " brake", lit);
        MeshRenderer& left = Show(parent, "Left signal", kind + " left", lit);
        MeshRenderer& right = Show(parent, "Right signal", kind + " right", lit);
        lamps.brake.push_back(brake), lamps.left.push_back(left), lamps.right.push_back(right);
        MeshRenderer& shine = Show(
            byNight, "Shine", kind + " shine", Material::Shared("additive", "Lamp glow"));
        shine.SetShadows(false, false);
        byNight.Add<SmartTrafficLamp>();

        near.push_back(body);
        far.push_back(Show(parent, "Far", root.name + " far"));
        for (MeshRenderer* lamp : {&night, &brake, &left, &right, &shine})
            ShowAlways(*lamp);
    }

    void AddWheels() {
        auto& wheels = root.Get<CarController>()->wheels;
        for (int i = 0; i < 4; ++i) {
            MeshRenderer& look = Show(
                root, "Wheel", kind + (i % 2 ? " right wheel" : " left wheel"));
            wheels[i].look = look.Owner();
            near.push_back(look);
        }
    }

    void AddHorn(float nose) {
        Object& horn = root.Add("Horn");
        horn.SetLocalPosition({0, 1, nose});
        SoundSource& sound = AddSound(horn, Sound::Named("Corva/Audio/ShortHorn"), 6, 120);
        sound.volume = 0.7f;
        auto& sensor = root.Add<hornSensor>();
        sensor.raycastPoint = horn;
        sensor.horn = sound;
        sensor.layerMask = MaskOf(Layers::VehicleBody);
        sensor.SetEnabled(false);  // until somebody stands in the way
        root.Get<CarAIController>()->horn = sensor;
    }

    // Of some firm.
    void AddLivery() {
        MeshRenderer& sheets = Show(
            root, "Livery", kind + " livery", Material::Shared("sign", "Town livery"));
        auto& random = sheets.Owner().Add<LiveryRandom>();
        for (const std::string& livery : TruckLiveries())
            random.liveries.push_back(Folder + livery);
        ShowAlways(sheets);
    }

    void AddSemitrailer(float pin) {
        using namespace semitrailer;
        Object& trailer = root.Add("Semitrailer");
        trailer.SetLayer(Layers::Traffic);
        trailer.SetLocalPosition({0, 0, pin});
        auto& hull = trailer.Add<BoxCollider>();
        hull.centre = {0, (Top + 0.5f) / 2, (Front + Back) / 2};
        hull.size = {2 * HalfWidth, Top - 0.5f, Front - Back};

        MeshRenderer& body = Show(trailer, "Body", root.name + " trailer");
        body.SetShadows(true, true);
        near.push_back(body);
        far.push_back(Show(trailer, "Far", root.name + " trailer far"));
        const Ref<Material> lit = CarLights::Glow(Material::Shared("solid", "Solid"));
        const auto lamp = [&](Object& parent, const char* name) -> MeshRenderer& {
            MeshRenderer& added = Show(parent, name, std::string("Trailer ") + name, lit);
            ShowAlways(added);
            return added;
        };
        Object& byNight = trailer.Add("By night");
        lamp(byNight, "lamps");
        byNight.Add<SmartTrafficLamp>();
        auto& lamps = *root.Get<TrafficLamps>();
        lamps.brake.push_back(lamp(trailer, "brake"));
        lamps.left.push_back(lamp(trailer, "left"));
        lamps.right.push_back(lamp(trailer, "right"));

        auto& swings = root.Add<SwingingTrailer>();
        swings.trailer = trailer;
        swings.hull = hull;
        swings.toAxle = -(Axles[0] + Axles[1]) / 2;
        swings.wheelRadius = WheelRadius;
        for (const float axle : Axles) {
            for (const int side : {-1, 1}) {
                MeshRenderer& wheel = Show(
                    trailer, "Wheel", kind + (side > 0 ? " right wheel" : " left wheel"));
                wheel.Owner().SetLocalPosition({float(side) * Track, WheelRadius, axle});
                swings.wheels.push_back(wheel.Owner());
                near.push_back(wheel);
            }
        }
    }

    void Finish() { root.Add<DetailLevels>().levels = {{NearHeight, near}, {FarHeight, far}}; }

private:
    void ShowAlways(MeshRenderer& part) {
        near.push_back(part);
        far.push_back(part);
    }

    Object& root;
    const std::string kind;
    std::vector<Ref<MeshRenderer>> near, far;
};

float Tail(const TownCar& car) {
    return car.tail ? car.tail : car.outline.tail(car.lamps);
}

void PlaceTownCar(Object& root) {
    const TownCar& car = *std::ranges::find(TownCars(), KindOf(root.name), &TownCar::name);
    Placer placer(root);
    placer.AddBox(
        car.outline.halfWidth(1), car.outline.top, car.outline.nose(car.lamps), Tail(car));
    placer.SetDrive(car.mass, car.pull, car.topSpeed, {car.frontAxle, car.rearAxle},
        car.wheelRadius, car.track);
    auto& driver = *root.Get<CarAIController>();
    driver.isBigVehicle = car.mass > 5000;
    driver.boardingSeconds = car.boardingSeconds;
    placer.AddHorn(car.outline.nose(car.lamps));
    placer.AddModel(root);
    placer.AddWheels();
    if (car.load == AddCargoBox) placer.AddLivery();
    if (car.pin) placer.AddSemitrailer(car.pin);
    placer.Finish();
}

void PlaceMotorcycle(Object& root) {
    constexpr float HalfTrack = 0.2f;  // enough to stand by itself
    Placer placer(root);
    placer.AddBox(0.4f, 1.5f, 0.9f, -0.9f);
    placer.SetDrive(220, 2.8f, 46, {ScooterAxle, -ScooterAxle}, ScooterWheel, HalfTrack);
    Object& leaning = root.Add("Leaning");
    placer.AddModel(leaning);
    placer.Finish();
    root.Add<LeansIntoBends>().leaning = leaning;
}

Asset Shaded(const std::string& name, const std::function<MeshData()>& make) {
    return MeshAsset(name, [=] {
        MeshData mesh = make();
        Shade shade;
        shade.Add(mesh);
        shade.AddGround(4, 7);
        shade.BakeOnce("town_" + name, {&mesh, 1}, {.rays = 24});
        return mesh;
    });
}

}  // namespace

void AddTrafficTemplates() {
    for (const TownCar& car : TownCars()) {
        for (size_t i = 0; i < car.paints.size(); ++i)
            AddTemplate(
                std::string("Traffic/") + car.folder + "/" + NameOf(car.name, i), PlaceTownCar);
    }
    for (size_t i = 0; i < std::size(Motorcycles); ++i)
        AddTemplate("Traffic/Car/" + NameOf("Motorcycle", i), PlaceMotorcycle);
}

std::vector<Asset> TrafficTemplateAssets() {
    std::vector<Asset> assets;
    const auto add = [&](const std::string& name, std::function<MeshData()> make) {
        assets.push_back(MeshAsset(name, std::move(make)));
    };
    for (const TownCar& car : TownCars()) {
        const std::string kind = car.name;
        for (size_t i = 0; i < car.paints.size(); ++i) {
            const auto body = [&car, i](Detail detail) {
                return TownCarBody(car, car.paints[i], detail);
            };
            assets.push_back(Shaded(NameOf(kind, i), [=] { return body(Detail::Near); }));
            add(NameOf(kind, i) + " far", [=] { return body(Detail::Far); });
            if (!car.pin) continue;
            const auto trailer = [&car, i](Detail detail) {
                return semitrailer::Body(car.paints[i].colour, detail);
            };
            assets.push_back(
                Shaded(NameOf(kind, i) + " trailer", [=] { return trailer(Detail::Near); }));
            add(NameOf(kind, i) + " trailer far", [=] { return trailer(Detail::Far); });
        }
        add(kind + " left wheel", [&car] { return TownCarWheel(car, -1); });
        add(kind + " right wheel", [&car] { return TownCarWheel(car, 1); });
        add(kind + " lamps", [&car] { return HeadAndTailLamps(car); });
        add(kind + " brake", [&car] { return BrakeLamps(car); });
        add(kind + " left", [&car] { return SignalLamps(car, -1); });
        add(kind + " right", [&car] { return SignalLamps(car, 1); });
        add(kind + " shine", [&car, kind] {
            return LampGlow(kind + " shine", car.outline.nose(car.lamps), Tail(car));
        });
    }
    for (size_t i = 0; i < std::size(Motorcycles); ++i) {
        const std::string name = NameOf("Motorcycle", i);
        assets.push_back(Shaded(name, [i] { return MotorcycleBody(Motorcycles[i], true); }));
        add(name + " far", [i] { return MotorcycleBody(Motorcycles[i], false); });
    }
    add("Motorcycle lamps", [] { return MotorcycleLamps(MotorcycleLamp::Night); });
    add("Motorcycle brake", [] { return MotorcycleLamps(MotorcycleLamp::Brake); });
    add("Motorcycle left", [] { return MotorcycleLamps(MotorcycleLamp::Left); });
    add("Motorcycle right", [] { return MotorcycleLamps(MotorcycleLamp::Right); });
    add("Trailer lamps", [] { return semitrailer::TailLamps(false); });
    add("Trailer brake", [] { return semitrailer::TailLamps(true); });
    add("Trailer left", [] { return semitrailer::SignalLamp(-1); });
    add("Trailer right", [] { return semitrailer::SignalLamp(1); });
    assets.push_back(SoundAsset("Corva/Audio/ShortHorn"));
    add("Box truck livery", CargoBoxLivery);
    for (const std::string& livery : TruckLiveries())
        assets.push_back(TextureAsset(
            Folder + livery, [livery] { return PaintTruck(livery, 512); }, {.mipmaps = true}));
    add("Motorcycle shine", [] { return LampGlow("Motorcycle shine", 0.7f, -0.8f); });
    return assets;
}
