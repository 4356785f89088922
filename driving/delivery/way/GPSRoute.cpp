/*
 * Lays the found way on the ground as a ribbon with arrows and keeps track of how far the
 * traveller is along it. RequestPath asks GPSManager for nodes, LayOut makes the points in way
 * with their distances in passed, and BuildMesh draws the stretch ahead. Each frame Follow moves
 * at along a built route, and OnFrame then decides whether to draw or search again. The order in
 * RequestPath matters, as LayOut reads lastDestinationPos and BuildMesh reads what LayOut leaves.
 */
#include "driving/delivery/way/GPSRoute.h"

#include "driving/delivery/way/GPSManager.h"
#include "engine/base/Log.h"
#include "engine/drawing/OwnMesh.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

namespace {

constexpr uint32_t Ribbon = 0xFF2FB4F5, Arrow = 0xFFFFFFFF;  // red in the lowest byte
constexpr float OverRibbon = 0.03f;                          // or the two would flicker
constexpr float RebuildEvery = 6;  // metres; what he has passed is taken away

struct Drawn {
    MeshData mesh{.name = "GPS_Route_Mesh"};

    // Four corners, the nearer two first, each from left to right. The material's picture runs
    // across; its edge is solid.
    void Quad(
        const std::array<float3, 4>& corners, uint32_t colour, float2 across = float2(0.06f)) {
        const auto first = uint32_t(mesh.positions.size());
        for (size_t i = 0; i < corners.size(); ++i) {
            mesh.positions.push_back(corners[i]);
            mesh.normals.push_back({0, 1, 0});
            mesh.uvs.push_back({across[int(i % 2)], 0.5f});
            mesh.colours.push_back(colour);
        }
        // Both triangles go round the same way, clockwise from above, so that both face up.
        for (const uint32_t corner : {0, 2, 1, 2, 3, 1})
            mesh.indices.push_back(first + corner);
    }

    // Two strokes that meet ahead.
    void Chevron(float3 tip, float3 ahead, float width) {
        constexpr float Long = 0.8f, Thick = 0.5f;
        const float3 side = glm::cross(float3(0, 1, 0), ahead) * (width * 0.33f);
        const float3 back = ahead * -Long, thick = ahead * -Thick;
        Quad({tip - side + back + thick, tip + thick, tip - side + back, tip}, Arrow);
        Quad({tip + thick, tip + side + back + thick, tip, tip + side + back}, Arrow);
    }
};

// To the right, as far as the ribbon's edge is from a corner of its way.
float3 EdgeAt(const std::vector<float3>& way, size_t corner, float half) {
    constexpr float Sharpest = 0.45f;
    const auto rightOf = [&](size_t i) {
        return Unit(glm::cross(float3(0, 1, 0), way[i + 1] - way[i]));
    };
    const float3 before = rightOf(corner > 0 ? corner - 1 : 0),
                 behind = rightOf(std::min(corner, way.size() - 2));
    const float3 middle = Unit(before + behind);
    // The cosine of half the bend. Dividing by it keeps the ribbon's width through the corner: at
    // a right angle it is 0.71, so a half width of 1 m becomes 1.41. Bends of more than about 126
    // degrees would throw the point far out and get the plain offset.
    const float turn = glm::dot(middle, behind);
    return turn > Sharpest ? middle * (half / turn) : behind * half;
}

// The points of a way, but to the left of the middle, where one drives. Where streets meet, that is
// where their lanes do.
std::vector<float3> InLane(const std::vector<GPSNode*>& path) {
    constexpr float Right = 0.6f, Parallel = 0.3f;      // sines
    constexpr int ChangesBefore = 3, ChangesAfter = 1;  // nodes
    const int count = int(path.size());
    const auto place = [&](int i) { return path[i]->Owner().Position(); };
    const auto leftOf = [&](int street) {
        return Unit(glm::cross(place(street + 1) - place(street), float3(0, 1, 0)));
    };
    std::vector<float> lanes;
    // The smaller of both ends, so a street with one end off the streets gets 0 and is driven in
    // the middle.
    for (int i = 0; i + 1 < count; ++i)
        lanes.push_back(std::min(path[i]->outerLane, path[i + 1]->outerLane));
    for (int turn = 1; turn + 1 < count; ++turn) {
        const bool inYard = lanes[turn - 1] == 0 && lanes[turn] == 0;
        // Negative is a turn to the right; -0.6 is reached at about 37 degrees.
        if (inYard || glm::cross(leftOf(turn), leftOf(turn - 1)).y > -Right) continue;
        const int from = std::max(turn - ChangesBefore, 0),
                  to = std::min(turn + ChangesAfter, count - 1);
        // Street i runs from node i to the next. For a turn at node 5, streets 2 to 5 take the
        // inner lane: three before it and one after.
        for (int i = from; i < to; ++i)
            lanes[i] = std::min(path[i]->innerLane, path[i + 1]->innerLane);
    }

    std::vector<float3> points;
    for (int i = 0; i < count; ++i) {
        const bool comes = i > 0 && lanes[i - 1] > 0, leaves = i + 1 < count && lanes[i] > 0;
        const float3 before = comes ? leftOf(i - 1) * lanes[i - 1] : float3(0),
                     behind = leaves ? leftOf(i) * lanes[i] : float3(0);
        float3 aside = comes && leaves ? (before + behind) / 2.0f : before + behind;
        if (comes && leaves) {
            // Say he comes north in a lane 2 m left of the middle and leaves east in one at 3 m.
            // before is (-2, 0, 0), behind (0, 0, 3) and along (0, 0, 1), so he goes 3 m along and
            // the point is (-2, 0, 3) from the node. Nearly parallel streets keep the mean, as the
            // divisor would be close to zero.
            const float across = glm::cross(Unit(behind), Unit(before)).y;
            const float3 along = glm::cross(float3(0, 1, 0), Unit(before));
            // On the one lane's line, as far as to the other's.
            if (std::abs(across) > Parallel)
                aside = before + along * ((lanes[i] - glm::dot(before, Unit(behind))) /
                                             glm::dot(along, Unit(behind)));
        }
        points.push_back(place(i) + aside);
    }
    return points;
}

// Past a corner in a bow.
void AddBend(std::vector<float3>& way, float3 before, float3 corner, float3 behind) {
    constexpr float Straight = 0.98f, Most = 9;  // a cosine; metres from the corner
    constexpr int Steps = 6;
    const float3 in = corner - before, out = behind - corner;
    if (glm::dot(Unit(in), Unit(out)) > Straight) return way.push_back(corner);
    // Not past half of either leg, so that the bow stays between its neighbours: with 10 m before
    // the corner it begins 5 m off, with 40 m the full 9.
    const float3 from = corner - Unit(in) * std::min(Most, glm::length(in) / 2),
                 to = corner + Unit(out) * std::min(Most, glm::length(out) / 2);
    for (int i = 0; i <= Steps; ++i) {
        const float t = float(i) / Steps;
        way.push_back(Blend(Blend(from, corner, t), Blend(corner, to, t), t));
    }
}

// The streets rise and fall between their points.
float3 OnGround(float3 place) {
    constexpr float Above = 3, Reach = 6;
    const Among ground{.layers = MaskOf(Layers::Road, Layers::Terrain), .triggers = false};
    // Finds ground up to 3 m above or below the place; without a hit the place keeps its height.
    const auto hit = Physics::Ray(place + float3(0, Above, 0), {0, -1, 0}, Reach, ground);
    return hit ? hit->point : place;
}

}  // namespace

void GPSRoute::ClearRoute() {
    routeBuilt = false;
    way.clear();
    Get<MeshRenderer>()->SetVisible(false);
}

void GPSRoute::RequestPath() {
    GPSManager* gps = GPSManager::Instance.Get();
    const Object *destination = gps ? gps->GetCurrentDestination() : nullptr,
                 *who = gps ? gps->Traveller() : nullptr;
    if (!destination || !who) return;
    // Who walks can turn on the spot, so he gets no direction; a vehicle's is made level.
    const float3 from = who->Position(),
                 ahead = gps->Walker ? float3(0) : Unit(who->Forward() * float3(1, 0, 1));
    lastDestinationPos = destination->Position();
    // Stays false if no way is found, so OnFrame will ask again.
    routeBuilt = false;
    sinceSearch = 0;
    const std::vector<GPSNode*> path = gps->FindWay(from, ahead, lastDestinationPos).path;
    if (path.empty()) return Log::Warning("[GPS] There is no way to the destination");
    LayOut(path, from);
    BuildMesh();
    routeBuilt = true;
}

// ---- Where it lies ----

// In the lane, and rounded where the way turns.
void GPSRoute::LayOut(const std::vector<GPSNode*>& path, float3 from) {
    constexpr float Apart = 8;  // metres
    const std::vector<float3> corners = InLane(path);
    std::vector<float3> line{from};
    for (size_t i = 0; i < corners.size(); ++i)
        AddBend(line, line.back(), corners[i],
            i + 1 < corners.size() ? corners[i + 1] : lastDestinationPos);
    line.push_back(lastDestinationPos);

    way = {from};
    passed = {0};
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        // Pieces of 8 m or more, but under 16: a stretch of 30 m gives 3 of 10. A shorter one
        // stays whole, and the max keeps its end point.
        const int parts = std::max(1, int(glm::distance(line[i], line[i + 1]) / Apart));
        for (int part = 1; part <= parts; ++part) {
            way.push_back(OnGround(Blend(line[i], line[i + 1], float(part) / float(parts))));
            passed.push_back(passed.back() + glm::distance(way[way.size() - 2], way.back()));
        }
    }
    streetsFrom = glm::distance(from, corners.front());
    streetsTo = passed.back() - glm::distance(corners.back(), lastDestinationPos);
    at = {0, from, 0};
}

// From before the vehicle on, as far as one sees it.
void GPSRoute::BuildMesh() {
    constexpr float Shortest = 0.1f, Seen = 500;
    Drawn drawn;
    const float3 up{0, yOffset, 0};
    // The ribbon begins 6 m ahead, and OnFrame has it drawn again once he has passed that point.
    drawnFrom = Passed() + RebuildEvery;
    const float end = drawnFrom + Seen;
    for (size_t i = at.segment; i + 1 < way.size() && passed[i] < end; ++i) {
        const float length = passed[i + 1] - passed[i];
        if (length < Shortest || passed[i + 1] < drawnFrom) continue;
        const float begin = Clamp01((drawnFrom - passed[i]) / length);
        const float3 a = Blend(way[i], way[i + 1], begin) + up, b = way[i + 1] + up;
        const float3 here = EdgeAt(way, i, routeWidth / 2),
                     there = EdgeAt(way, i + 1, routeWidth / 2);
        drawn.Quad({a - here, a + here, b - there, b + there}, Ribbon, {0, 1});
    }
    // Neither to the first street nor from the last one.
    size_t segment = at.segment;
    const float last = std::min(end, streetsTo);
    // Counted from the first street and not from the vehicle, so that the arrows keep their places
    // when the same way is drawn again.
    for (float next = streetsFrom + arrowSpacing / 2; next < last; next += arrowSpacing) {
        if (next < drawnFrom) continue;
        // Ends within the way, as next stays below streetsTo, which is at most the whole length.
        while (passed[segment + 1] < next)
            ++segment;
        const float3 ahead = Unit(way[segment + 1] - way[segment]);
        drawn.Chevron(
            way[segment] + ahead * (next - passed[segment]) + up + float3(0, OverRibbon, 0), ahead,
            routeWidth);
    }
    auto* renderer = Get<MeshRenderer>();
    if (const Ref<Mesh> mesh = renderer->GetMesh())
        mesh->SetData(std::move(drawn.mesh));
    else
        renderer->SetMesh(MakeOwnMesh(Owner(), std::move(drawn.mesh)));
    renderer->SetVisible(true);
}

// ---- Who follows it ----

void GPSRoute::OnFrame(float dt) {
    constexpr float Moved = 0.1f, SearchApart = 1;  // metres; seconds
    const GPSManager* gps = GPSManager::Instance.Get();
    const Object *destination = gps ? gps->GetCurrentDestination() : nullptr,
                 *who = gps ? gps->Traveller() : nullptr;
    if (!destination || !who) return;
    const float3 there = destination->Position(), place = who->Position();
    if (routeBuilt) Follow(place);
    if (glm::distance(place, there) <= arrivalDistance) return;
    if (routeBuilt && Passed() > drawnFrom) BuildMesh();
    sinceSearch += dt;
    // The second between searches keeps who drives beside the streets from starting one each
    // frame.
    const bool strays = at.away > strayDistance && sinceSearch > SearchApart;
    if (!routeBuilt || strays || glm::distance(there, lastDestinationPos) > Moved) RequestPath();
}

// On from where he was, so that a way that comes back beside itself does not confuse him.
void GPSRoute::Follow(float3 place) {
    constexpr float Farthest = 60;  // metres in a frame
    at.away = INFINITY;
    // Kept before the loop, as at changes within it and the 60 m count from where he was.
    const float from = passed[at.segment];
    for (size_t i = at.segment; i + 1 < way.size() && passed[i] < from + Farthest; ++i) {
        const float3 along = way[i + 1] - way[i];
        const float share = Clamp01(
            glm::dot(place - way[i], along) / std::max(glm::dot(along, along), 1e-4f));
        const float3 nearest = way[i] + along * share;
        const float away = glm::distance(nearest, place);
        // away begins at infinity, so at least the first piece is taken, and of equal ones the
        // earlier stays. As the search starts at at.segment, he cannot go back to a segment behind
        // it.
        if (away < at.away) at = {i, nearest, away};
    }
}

std::vector<float3> GPSRoute::Ahead() const {
    if (way.empty()) return {};
    const GPSManager* gps = GPSManager::Instance.Get();
    const Object* who = gps ? gps->Traveller() : nullptr;
    // From himself to the nearest place on the way and then along it, so the band on the map
    // begins at him.
    std::vector<float3> ahead{who ? who->Position() : at.place, at.place};
    ahead.insert(ahead.end(), way.begin() + std::ptrdiff_t(at.segment) + 1, way.end());
    return ahead;
}

float GPSRoute::Passed() const {
    return passed[at.segment] + glm::distance(way[at.segment], at.place);
}

float GPSRoute::Left() const {
    // Counts the way back to the route too: 5 m beside it with 200 m to go is 205.
    return way.empty() ? INFINITY : at.away + passed.back() - Passed();
}
