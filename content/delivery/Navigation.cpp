#include "content/delivery/Navigation.h"

#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Walk.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoute.h"
#include "driving/town/streets/Flat.h"
#include "places/light/CarWashLighting.h"

namespace {

GPSNode& AddNode(Object& parent, float3 place) {
    Object& object = parent.Add("GPS");
    object.SetPosition(place);
    return object.Add<GPSNode>();
}

// The street before a yard, by metres from its gate in the direction of the nearer lane.
class StreetBefore {
public:
    explicit StreetBefore(const CargoPlace& place)
        : walk(Streets().Pieces()[size_t(Streets().Nearest(Flat(place.kerb)).piece)]) {
        float least = INFINITY;
        for (float along = 0; along < walk.Length(); ++along) {
            const float away = glm::distance(walk.At(along, 0), place.kerb);
            if (away >= least) continue;
            least = away;
            gate = along;
        }
        const float3 ahead = Euler(0, place.gateHeading) * float3(0, 0, 1);
        forward = glm::dot(Along(gate), ahead) > 0 ? 1 : -1;
    }
    struct Spot {
        float3 place, ahead;
    };
    Spot At(float metres) const {  // no farther than to the next crossing
        const float along = std::clamp(gate + forward * metres, 0.0f, walk.Length());
        return {walk.At(along, 0), Along(along) * forward};
    }

private:
    float3 Along(float at) const {
        const float3 right = walk.Right(at);
        return Unit({-right.z, 0, right.x});
    }

    Walk walk;
    float gate = 0, forward = 1;
};

// One drives through a yard: over the kerb before one is there, along before the door as near as
// the client has to come, and out again on the other side. So nobody has to back into the street.
// Who has to cross the street for that does so straight, or he would drive towards those who come
// along. Who drives past does not touch these points: they would make his way look longer.
void AddYard(Object& all, const CargoPlace& place, const std::vector<GPSNode*>& streets) {
    constexpr float ClientReaches = 5, OffStreet = 2.7f, LeastApart = 2;  // metres
    const float3 in = place.bay - place.kerb;
    const float deep = std::max(glm::length(in) - ClientReaches, OffStreet);
    GPSNode& door = AddNode(all, place.kerb + Unit(in) * deep);
    door.isConnector = door.leadsToYard = true;
    const float aside = glm::distance(place.gate, place.kerb) + deep;
    const float straight = 4 + aside / 3, turnsBefore = 13 + 0.5f * aside,
                across = straight + 9;  // from the door
    const float3 toStreet = Unit(place.gate - place.kerb);
    door.toStreet = toStreet;
    const float3 ahead = Euler(0, place.gateHeading) * float3(0, 0, 1);
    const float shifted = glm::dot(door.Owner().Position() - place.kerb, ahead);
    const StreetBefore street(place);
    for (const float side : {1.0f, -1.0f}) {
        GPSNode& end = AddNode(all, door.Owner().Position() + ahead * side * straight);
        end.isConnector = end.leadsToYard = true;
        end.toStreet = toStreet;
        end.ConnectTo(door, true);
        for (const bool comes : {true, false}) {
            const bool crosses = comes == (side > 0);
            const float metres = shifted + side * (crosses ? across : turnsBefore);
            const auto [turns, forwards] = street.At(metres);
            const float3 along = forwards * side;
            GPSNode& at = AddNode(all, turns);
            at.isConnector = at.leadsToYard = true;
            // On along that street, and not round the corner.
            const auto away = [=](const GPSNode* node) {
                const float3 to = node->Owner().Position() - turns;
                const float on = glm::dot(to, along), aside = glm::distance(to, along * on);
                return on < LeastApart ? INFINITY : on + 3 * aside;
            };
            GPSNode& next = **std::ranges::min_element(streets, {}, away);
            at.ConnectTo(next, true);
            comes ? at.ConnectTo(end, false) : end.ConnectTo(at, false);
            at.outerLane = next.outerLane;
            at.innerLane = next.innerLane;
        }
    }
}

// No lamp of the street lights the ribbon, so it would blind who drives by night.
class DimsAtNight : public Component {
public:
    void OnCreate() override {
        changes = CarWashLighting::NightChanged.Listen([this](bool night) { Dim(night); });
        Dim(CarWashLighting::Night);
    }

private:
    void Dim(bool night) {
        constexpr float Dimmed = 0.62f;
        const float light = night ? Dimmed : 1;
        Get<MeshRenderer>()->Materials()[0]->Set("_BaseColor", Colour{light, light, light, 1});
    }
    Subscription changes;
};

// Two lines whose light fades towards the middle, so that the road stays a road.
PictureData AcrossRibbon() {
    constexpr int Width = 64, Line = 5;
    constexpr float Opaque = 0.86f, Thin = 0.1f, Beside = 0.3f, Fades = 9;  // pixels
    constexpr uint32_t White = 0xFFFFFF;
    PictureData picture = PictureData::Filled(Width, 1);
    for (int x = 0; x < Width; ++x) {
        const int inwards = std::min(x, Width - 1 - x) - Line;
        const float alpha = inwards < 0 ? Opaque
                                        : Thin + Beside * std::exp(-float(inwards) / Fades);
        picture.At(x, 0) = uint32_t(alpha * 255) << 24 | White;
    }
    return picture;
}

}  // namespace

void AddNavigation(Scene& scene, GameManager& game) {
    Object& all = scene.Add("GPS");
    const std::vector<StreetNet::Node> known = Streets().Nodes();
    std::vector<GPSNode*> streets;
    for (const StreetNet::Node& node : known)
        streets.push_back(&AddNode(all, node.place));
    for (size_t i = 0; i < known.size(); ++i) {
        for (const int next : known[i].next)
            streets[i]->ConnectTo(*streets[next], true);
        streets[i]->isConnector = known[i].next.size() != 2;
        streets[i]->outerLane = known[i].outerLane;
        streets[i]->innerLane = known[i].innerLane;
    }

    Object& points = *FindObject("SpawnPoints");
    const std::vector<CargoPlace>& places = CargoPlaces();
    for (size_t i = 0; i < places.size(); ++i) {
        AddYard(all, places[i], streets);
        // One arrives in the yard, and sets out from the street before it.
        Object& bay = *points.Children()[i]->Child("Bay");
        for (const char* side : {"Right", "Left"})
            bay.Add(side).SetPose(places[i].gate, Euler(0, places[i].gateHeading));
        game.citySpawnPoints.push_back(bay);
    }
    auto& gps = all.Add<GPSManager>();
    gps.gameManager = game;
    gps.RefreshNodes();
    GPSManager::Instance = gps;  // the truck is placed by it, before the scene wakes up
}

GPSRoute& AddRibbon(Scene& scene) {
    constexpr int OverRoads = 3000;
    Object& ribbon = scene.Add("GPS route");
    const Ref<Material> look = Material::Make("unlit", {.name = "Ribbon", .drawOrder = OverRoads});
    look->Set("_BaseMap", Texture::Make(AcrossRibbon(), {.name = "Ribbon"}));
    ribbon.Add<MeshRenderer>(nullptr, look).SetShadows(false, false);
    ribbon.Add<DimsAtNight>();
    auto& route = ribbon.Add<GPSRoute>();
    route.yOffset = 0.05f;  // higher, and whoever walks there wades in it
    return route;
}
