#include "content/town_life/Rounds.h"

#include "content/town/Plan.h"
#include "content/town_life/Footway.h"
#include "driving/town/streets/Flat.h"

namespace {

// All keep left, as on the road: those who have the houses at their left walk beside them.
float FromKerb(const StreetProfile& street, Rounds::Lane lane) {
    constexpr float Margin = 0.35f;
    const float room = street.Edge() - street.Half() - 2 * Margin;
    const float share = lane == Rounds::Lane::AtHouses ? 0.75f
                        : lane == Rounds::Lane::AtKerb ? 0.3f
                                                       : 0.1f;
    return Margin + share * std::max(room, 0.0f);
}

}  // namespace

bool Rounds::Clear(float2 from, float2 to) const {
    constexpr float Slim = 0.15f;
    const int looks = int(glm::distance(from, to) / BodyRadius) + 1;
    for (int look = 0; look <= looks; ++look) {
        if (!obstacles.Free(Blend(from, to, float(look) / float(looks)), Slim)) return false;
    }
    return true;
}

std::vector<float3> Rounds::Make(std::vector<Side>& passed, Lane lane) const {
    constexpr float Longest = 1100, Gap = 2.5f;  // metres
    constexpr float Asides[] = {0, 0.5f, -0.4f, 1, 1.5f};  // past what stands on a corner
    constexpr int Steps = 5;
    const auto [piece, forward] = passed.front();
    std::vector<float3> way;
    float length = 0;
    int now = piece;
    bool ahead = forward;
    do {
        const StreetNet::Piece& street = Streets().Pieces()[now];
        const Walk walk(street);
        const float begin = ahead ? 0 : walk.Length(), end = walk.Length() - begin,
                    side = ahead ? 1.0f : -1.0f;
        const float fromKerb = FromKerb(ProfileOf(street.kind), lane);
        length += walk.Length();
        if (length > Longest) return {};
        const std::vector<float3> footway = MakeFootway(
            street, {side, begin, end, fromKerb}, obstacles);
        const float3 last = walk.At(end, side * (ProfileOf(street.kind).Half() + fromKerb));
        if (footway.size() < 2 || glm::distance(Flat(footway.back()), Flat(last)) > Gap) return {};
        way.insert(way.end(), footway.begin(), footway.end());

        // Round the corner, where a junction's arms are counted the other way.
        const StreetNet::Junction& junction =
            Streets().Junctions()[ahead ? street.to : street.from];
        const auto& arms = junction.arms;
        const auto here = std::ranges::find_if(arms, [&](const StreetNet::Arm& arm) {
            return arm.piece == now && arm.begins != ahead;
        });
        if (here == arms.end()) return {};
        const size_t next = (size_t(here - arms.begin()) + arms.size() - 1) % arms.size();
        const StreetProfile& beyond = arms[next].profile;
        std::vector<float3> corner;
        for (const float aside : Asides) {
            corner = Streets().Corner(junction, next,
                beyond.Half() + FromKerb(beyond, lane) + aside,
                here->profile.Half() + fromKerb + aside, Steps);
            corner.push_back(way.back());
            std::ranges::reverse(corner);
            const auto blocked = [&](const float3& from, const float3& to) {
                return !Clear(Flat(from), Flat(to));
            };
            if (std::ranges::adjacent_find(corner, blocked) == corner.end()) break;
        }
        for (size_t i = 1; i < corner.size(); ++i)
            way.push_back(corner[i] + float3(0, beyond.footpath > 0 ? KerbHeight : 0, 0));
        now = arms[next].piece;
        ahead = arms[next].begins;
        passed.emplace_back(now, ahead);
    } while (now != piece || ahead != forward);

    for (size_t i = 0; i < way.size(); ++i) {
        if (!Clear(Flat(way[i]), Flat(way[(i + 1) % way.size()]))) return {};
    }
    return way;
}

const std::vector<float3>& Rounds::Find(Side side, Lane lane) {
    if (const auto known = found.find({side, lane}); known != found.end()) return *known->second;
    std::vector<Side> passed{side};
    const auto round = std::make_shared<const std::vector<float3>>(Make(passed, lane));
    for (const Side& each : passed)
        found.emplace(std::pair(each, lane), round);
    return *round;
}

std::optional<Rounds::Way> Rounds::Past(
    int piece, float side, float along, float before, Lane lane) {
    std::vector<float3> round = Find({piece, side > 0}, lane);
    if (round.empty()) return {};
    if (lane != Lane::AtKerb) std::ranges::reverse(round);
    const StreetNet::Piece& street = Streets().Pieces()[piece];
    const float2 place = Flat(Walk(street).At(along, side * ProfileOf(street.kind).Half()));

    // Where it passes the place, in metres from its first point.
    std::vector<float> passed{0};
    float nearest = INFINITY, there = 0;
    for (size_t i = 0; i < round.size(); ++i) {
        const float3 from = round[i], to = round[(i + 1) % round.size()];
        const float length = glm::distance(from, to);
        const float2 way = Flat(to - from);
        const float share = Clamp01(
            glm::dot(place - Flat(from), way) / std::max(glm::dot(way, way), 1e-4f));
        const float away = glm::distance(Flat(from) + way * share, place);
        if (away < nearest) nearest = away, there = passed.back() + length * share;
        passed.push_back(passed.back() + length);
    }
    const float whole = passed.back(), begin = std::fmod(there - before + whole, whole);
    if (whole < 4 * before) return {};
    const auto at = [&](float metres) {
        metres = std::fmod(metres, whole);
        const size_t next = std::clamp<size_t>(
            std::ranges::upper_bound(passed, metres) - passed.begin(), 1, round.size());
        const float length = std::max(passed[next] - passed[next - 1], 1e-4f);
        return Blend(round[next - 1], round[next % round.size()],
            (metres - passed[next - 1]) / length);
    };
    std::vector<float> stops{0, 2 * before, whole};
    for (size_t i = 0; i < round.size(); ++i)
        stops.push_back(std::fmod(passed[i] - begin + whole, whole));
    std::ranges::sort(stops);
    Way way;
    for (const float stop : stops) {
        const float3 point = stop < whole ? at(begin + stop) : at(begin);
        if (!way.points.empty() && glm::distance(way.points.back(), point) < 0.02f &&
            stop < whole)
            continue;
        way.points.push_back(point);
        if (stop <= 2 * before) way.nearBegin = int(way.points.size()) - 1;
    }
    return way;
}
