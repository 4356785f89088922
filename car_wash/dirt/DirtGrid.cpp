#include "car_wash/dirt/DirtGrid.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace {

constexpr float LanceLeaves = 0.55f;  // of the dirt that a car comes with
constexpr float LeastLather = 0.35f;  // as long as one scrubs
constexpr float SpotFloor = 0.82f, HitSpotLeaves = 0.45f;
constexpr float SpotsApart = 0.9f;
constexpr int MostPicks = 200;

// How a type of dirt changes what lies on the car, by height: 0 is the sill, 1 the top of the body
// there. Spots stick where the dirt is at home.
struct Habit {
    float (*amount)(float dirt, float height);
    float spotsFrom, spotsTo;
    int hits;
};
constexpr Habit Habits[] = {
    {[](float dirt, float) { return dirt * 0.8f; }, -1, 2, 1},
    {[](float dirt, float height) { return Clamp01(((1 - height) * 0.9f + 0.55f) * dirt); }, -1,
        0.55f, 2},
    {[](float dirt, float) { return dirt * 0.55f; }, 0.72f, 2, 1},
    {[](float dirt, float height) { return height < 0.5f ? std::max(dirt, 0.95f) : dirt * 0.6f; },
        -1, 0.55f, 2},
};

// The cells that lie between two places of one axis, which both may be outside.
struct Range {
    int first, last;
    Range(float from, float to, int cells)
        : first(int(std::clamp(from, 0.0f, float(cells)))),
          last(int(std::clamp(to, -1.0f, cells - 1.0f))) {}
};

}  // namespace

// ---- The body ----

void DirtGrid::Cover(const Bounds& body, float margin) {
    bMin = body.low - margin;
    bSize = body.Size() + 2 * margin;
    profileZMin = bMin.z + margin;
    profileZMax = bMin.z + bSize.z - margin;
    std::ranges::fill(profileTop, bMin.y);
    std::ranges::fill(profileHalfWidth, 0.0f);
    for (auto* channel : {&dirt, &foam, &wet, &polish, &floorD})
        channel->assign(Count(), 0);
    surface.assign(Count(), false);
    surfaceCount = 0;
    spots.clear();
}

void DirtGrid::AddSurface(float3 place) {
    if (const int cell = CellIndex(place); cell >= 0) surface[cell] = true;
    const int bin = ProfileBin(place.z);
    profileTop[bin] = std::max(profileTop[bin], place.y);
    profileHalfWidth[bin] = std::max(
        profileHalfWidth[bin], std::abs(place.x - (bMin.x + bSize.x / 2)));
}

void DirtGrid::CloseSurface() {
    FillProfile();
    HollowOut();
    if (std::ranges::count(surface, true) == 0) std::ranges::fill(surface, true);
    surfaceCount = int(std::ranges::count(surface, true));
    FindLooks();
}

// Slices without a point take over their neighbour's, and single dents are filled.
void DirtGrid::FillProfile() {
    const auto takeOver = [this](int bin, int from) {
        if (profileHalfWidth[bin] > 0) return;
        profileTop[bin] = profileTop[from];
        profileHalfWidth[bin] = profileHalfWidth[from];
    };
    for (int bin = 1; bin < ProfileBins; ++bin)
        takeOver(bin, bin - 1);
    for (int bin = ProfileBins - 2; bin >= 0; --bin)
        takeOver(bin, bin + 1);

    for (auto* profile : {&profileTop, &profileHalfWidth}) {
        float before = (*profile)[0];
        for (int bin = 1; bin < ProfileBins - 1; ++bin) {
            const float old = (*profile)[bin];
            (*profile)[bin] = std::max(old, (before + (*profile)[bin + 1]) / 2);
            before = old;
        }
    }
}

// Seats and floors may have marked cells inside. They have skin on all sides and above.
void DirtGrid::HollowOut() {
    const std::vector<uint8_t> before = surface;
    const int up = cellsX, ahead = cellsX * cellsY;
    const auto covered = [&](int cell, int step, int cellsLeft) {
        for (; cellsLeft > 0; --cellsLeft) {
            if (before[cell += step]) return true;
        }
        return false;
    };
    for (int z = 1; z < cellsZ - 1; ++z)
        for (int y = 1; y < cellsY - 1; ++y)
            for (int x = 1; x < cellsX - 1; ++x) {
                const int cell = x + up * y + ahead * z;
                if (covered(cell, -1, x) && covered(cell, 1, cellsX - 1 - x) &&
                    covered(cell, -ahead, z) && covered(cell, ahead, cellsZ - 1 - z) &&
                    covered(cell, up, cellsY - 1 - y))
                    surface[cell] = false;
            }
}

void DirtGrid::FindLooks() {
    looksLike.assign(Count(), -1);
    std::vector<int> reached;
    for (int cell = 0; cell < Count(); ++cell) {
        if (!surface[cell]) continue;
        looksLike[cell] = cell;
        reached.push_back(cell);
    }
    for (size_t i = 0; i < reached.size(); ++i) {
        const int cell = reached[i], x = cell % cellsX, y = Row(cell), z = cell / (cellsX * cellsY);
        const auto spread = [&](bool inside, int next) {
            if (!inside || looksLike[next] >= 0) return;
            looksLike[next] = looksLike[cell];
            reached.push_back(next);
        };
        spread(x > 0, cell - 1);
        spread(x < cellsX - 1, cell + 1);
        spread(y > 0, cell - cellsX);
        spread(y < cellsY - 1, cell + cellsX);
        spread(z > 0, cell - cellsX * cellsY);
        spread(z < cellsZ - 1, cell + cellsX * cellsY);
    }
}

int DirtGrid::CellIndex(float3 place) const {
    const float3 share = (place - bMin) / bSize;
    for (int axis = 0; axis < 3; ++axis) {
        if (!(share[axis] >= 0 && share[axis] < 1)) return -1;
    }
    return int(share.x * cellsX) +
           cellsX * (int(share.y * cellsY) + cellsY * int(share.z * cellsZ));
}

float3 DirtGrid::CellCenterLocal(int cell) const {
    const float3 place(cell % cellsX, Row(cell), cell / (cellsX * cellsY));
    return bMin + (place + 0.5f) * CellSize();
}

int DirtGrid::ProfileBin(float localZ) const {
    if (profileZMax == profileZMin) return 0;
    const float share = Clamp01((localZ - profileZMin) / (profileZMax - profileZMin));
    return std::min(int(share * ProfileBins), ProfileBins - 1);
}

float DirtGrid::HeightFactor(int cell) const {
    return 0.55f + 0.45f * (1 - (Row(cell) + 0.5f) / cellsY);
}

float DirtGrid::RelativeHeight(float3 place) const {
    const float top = ProfileTopAt(place.z);
    return top == bMin.y ? 0 : Clamp01((place.y - bMin.y) / (top - bMin.y));
}

// ---- A new visit ----

void DirtGrid::Soil(float amount, int seed) {
    SeededRandom random(seed);
    const float2 corner{10 * random.Float(), 10 * random.Float()};
    for (int cell = 0; cell < int(dirt.size()); ++cell) {
        const float x = cell % cellsX, y = Row(cell), z = cell / (cellsX * cellsY);
        const float patches = Noise(corner + float2{0.37f * x, 0.29f * z + 0.21f * y});
        const float towardsTail = 0.85f + 0.3f * (1 - (z + 0.5f) / cellsZ);
        dirt[cell] = Clamp01((patches * 0.6f + 0.7f) * amount * HeightFactor(cell) * towardsTail);
    }
    for (auto* channel : {&foam, &wet, &polish, &floorD})
        std::ranges::fill(*channel, 0.0f);
    spots.clear();
    dirty = true;
}

void DirtGrid::Reshape(DirtType type, int seed, int spotCount) {
    SeededRandom random(seed + 17);
    const Habit& habit = Habits[type];
    std::vector<float3> candidates;
    for (int cell = 0; cell < int(dirt.size()); ++cell) {
        if (!surface[cell]) continue;
        const float3 place = CellCenterLocal(cell);
        const float height = RelativeHeight(place);
        dirt[cell] = habit.amount(dirt[cell], height);
        if (height > habit.spotsFrom && height < habit.spotsTo) candidates.push_back(place);
    }

    spots.clear();
    for (int pick = 0; pick < MostPicks && int(spots.size()) < spotCount; ++pick) {
        if (candidates.empty()) break;
        const float3 place = candidates[random.Int(0, int(candidates.size()) - 1)];
        const bool free = std::ranges::all_of(spots,
            [&](const Spot& other) { return glm::distance(other.local, place) >= SpotsApart; });
        if (free) AddSpot(place, habit.hits);
    }
    dirty = true;
}

void DirtGrid::AddSpot(float3 place, int hits) {
    Spot& spot = spots.emplace_back(Spot{.local = place, .hp = hits, .maxHp = hits});
    const float3 out = (place - (bMin + bSize / 2.0f)) * float3(1, 0, 1);
    if (RelativeHeight(place) > 0.8f)
        spot.normalLocal = {0, 1, 0};
    else if (glm::dot(out, out) > 0.001f)
        spot.normalLocal = glm::normalize(out);

    const float3 size = CellSize();
    const float radius = 1.25f * std::max(size.x, size.z);
    for (int cell = 0; cell < int(dirt.size()); ++cell) {
        if (!surface[cell] || glm::distance(CellCenterLocal(cell), place) > radius) continue;
        spot.cells.push_back(cell);
        dirt[cell] = 1;
        floorD[cell] = SpotFloor;
    }
}

// ---- Tools ----

float DirtGrid::ApplyCell(Brush brush, int cell, float amount) {
    float &d = dirt[cell], &f = foam[cell], &w = wet[cell], &p = polish[cell];
    const float hadDirt = d, hadFoam = f, hadWater = w, hadPolish = p, least = floorD[cell];
    switch (brush) {
    case Brush::PreWash:
        d = std::max({std::min(d, dirtStart(cell) * LanceLeaves), least, d - 0.55f * amount});
        w = std::min(1.0f, w + 2 * amount);
        return hadDirt - d;
    case Brush::Foam:
        f = std::min(1.0f, f + amount);
        w = std::min(1.0f, w + amount);
        return f - hadFoam;
    case Brush::Scrub:
        d = std::max(least, d - (0.75f * f + 0.25f) * amount);
        f = std::max(LeastLather, f - 0.05f * amount);
        return hadDirt - d;
    case Brush::Rinse:
        f = std::max(0.0f, f - 2 * amount);
        d = std::max(least, d - 0.4f * amount);
        w = 1;
        return hadFoam + hadDirt - (f + d);
    case Brush::Dry: w = std::max(0.0f, w - amount); return hadWater - w;
    case Brush::Polish: p = std::min(1.0f, p + (1 - 0.5f * w) * amount); return p - hadPolish;
    }
    return 0;
}

float DirtGrid::ApplyAt(Brush brush, float3 place, float radius, float amount) {
    const float3 size = CellSize(), low = (place - radius - bMin) / size,
                 high = (place + radius - bMin) / size;
    const Range xs(low.x, high.x, cellsX), ys(low.y, high.y, cellsY), zs(low.z, high.z, cellsZ);
    float work = 0;
    for (int z = zs.first; z <= zs.last; ++z)
        for (int y = ys.first; y <= ys.last; ++y)
            for (int x = xs.first; x <= xs.last; ++x) {
                const int cell = x + cellsX * (y + cellsY * z);
                const float3 away = CellCenterLocal(cell) - place;
                const float share = 1 - glm::dot(away, away) / (radius * radius);
                if (share >= 0) work += ApplyCell(brush, cell, share * amount);
            }
    dirty |= work > 0;
    return work;
}

float DirtGrid::ApplyBand(
    Brush brush, float localZ, float halfThickness, float amount, int region) {
    const float depth = CellSize().z;
    const Range zs((localZ - halfThickness - bMin.z) / depth,
        (localZ + halfThickness - bMin.z) / depth, cellsZ);
    float work = 0;
    for (int z = zs.first; z <= zs.last; ++z) {
        const float middle = bMin.z + (z + 0.5f) * depth;
        const float near = 1 - Clamp01(std::abs(middle - localZ) / std::max(halfThickness, 0.01f));
        for (int y = 0; y < cellsY; ++y) {
            const int row = cellsX * (y + cellsY * z);
            const float height = RelativeHeight(CellCenterLocal(row));
            const float share = region == UpperBody   ? Clamp01((height - 0.55f) * 3)
                                : region == LowerBody ? Clamp01((0.95f - height) * 3)
                                                      : 1;
            if (share == 0) continue;
            for (int cell = row; cell < row + cellsX; ++cell) {
                if (surface[cell]) work += ApplyCell(brush, cell, near * share * amount);
            }
        }
    }
    dirty |= work > 0;
    return work;
}

bool DirtGrid::HitSpot(int index) {
    if (index < 0 || index >= int(spots.size()) || spots[index].Cleaned()) return false;
    Spot& spot = spots[index];
    --spot.hp;
    const float left = spot.Cleaned() ? 0 : HitSpotLeaves;
    for (int cell : spot.cells) {
        floorD[cell] = left / 2;
        dirt[cell] = std::min(dirt[cell], left);
        foam[cell] = 0;
        wet[cell] = 1;
    }
    dirty = true;
    return spot.Cleaned();
}

// ---- Measures ----

float DirtGrid::Average(std::span<const float> channel) const {
    if (surfaceCount == 0) return 0;
    float sum = 0;
    for (size_t cell = 0; cell < channel.size(); ++cell)
        sum += surface[cell] ? channel[cell] : 0;
    return sum / surfaceCount;
}

DirtGrid::SurfaceState DirtGrid::State() const {
    if (FoamCoverage() > 0.25f) return SurfaceState::FoamCovered;
    const bool isWet = WetAmount() > 0.3f;
    if (Cleanliness() > 0.9f) return isWet ? SurfaceState::WetClean : SurfaceState::DryClean;
    return isWet ? SurfaceState::WetDirty : SurfaceState::DryDirty;
}

int DirtGrid::SpotsCleaned() const {
    return int(std::ranges::count_if(spots, &Spot::Cleaned));
}

float DirtGrid::Remaining(Brush brush, int cell) const {
    switch (brush) {
    case Brush::PreWash: return std::max(0.0f, dirt[cell] - 0.57f * dirtStart(cell)) * 1.6f;
    case Brush::Foam: return 1 - foam[cell];
    case Brush::Scrub: return dirt[cell];
    case Brush::Rinse: return foam[cell] + 0.5f * dirt[cell];
    case Brush::Dry: return wet[cell];
    case Brush::Polish: return 1 - polish[cell];
    }
    return 0;
}

float DirtGrid::StageProgress(Brush brush) const {
    if (surfaceCount == 0) return 0;
    float left = 0;
    for (int cell = 0; cell < int(surface.size()); ++cell) {
        if (surface[cell]) left += Clamp01(Remaining(brush, cell));
    }
    return Clamp01(1 - left / surfaceCount);
}

int DirtGrid::WorkCell(Brush brush) const {
    int best = -1;
    float most = 0.02f;
    for (int cell = 0; cell < int(surface.size()); ++cell) {
        if (!surface[cell] || Remaining(brush, cell) <= most) continue;
        best = cell;
        most = Remaining(brush, cell);
    }
    return best;
}
