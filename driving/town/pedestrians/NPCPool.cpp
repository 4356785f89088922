/*
 * Keeps a limited number of figures around the camera and moves them from spot to spot. At the
 * start the spots of all sets go into one list. Each pass then first takes back figures that are
 * far off or go home and only afterwards fills free spots, so one just parked can serve again at
 * once. Live entries point into the list of spots, which therefore must not grow once somebody is
 * out.
 */
#include "driving/town/pedestrians/NPCPool.h"

#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"

namespace {

float Across(float3 a, float3 b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace

void NPCPool::OnStart() {
    free.resize(templates.size());
    holder = Owner().Add("NPCPool_Free");
    holder->SetActive(false);
    lhd = GetScene().path.find("/LHD/") != std::string::npos;
    for (const NPCSpotSet* set : FindAll<NPCSpotSet>(Find::All)) {
        for (const NPCSpot& spot : set->spots)
            spots.push_back(
                {&spot, set->Owner(), set->Owner().ToWorld(spot.anchorLocal), Random::Float()});
    }
}

void NPCPool::OnFrame(float dt) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    timer += dt;
    // The first pass waits for a camera, not for the timer, and it stays the first until there is
    // one.
    if (!first && timer < checkInterval) return;
    timer = 0;
    const float3 eye = camera->Owner().Position();
    Release(eye);
    Fill(eye);
    first = false;
}

// When the hour gets late, but not before the player's eyes.
bool NPCPool::GoesHome(const Live& each, float3 eye) const {
    constexpr float Small = 85;  // at that distance nobody misses him
    constexpr float3 Room{1, 2, 1};
    if (each.at->early < share) return false;
    const float3 place = each.figure->Position();
    return Across(place, eye) > Small || !Camera::Main()->Sees({place - Room, place + Room});
}

void NPCPool::Release(float3 eye) {
    std::erase_if(live, [&](const Live& each) {
        // He may have walked far from his anchor. If only his own distance counted, he could be
        // taken back while the spot is still near, and it would be filled again at once.
        const bool far = each.figure && Across(each.figure->Position(), eye) > releaseDistance &&
                         Across(each.at->anchor, eye) > releaseDistance;
        // A figure that no longer exists just frees its spot; there is nothing to park.
        if (each.figure && !far && !GoesHome(each, eye)) return false;
        each.at->taken = false;
        if (each.figure) {
            each.figure->SetActive(false);
            each.figure->SetParent(holder.Get(), Pose::KeepLocal);
            free[each.at->spot->figure].push_back(each.figure);
        }
        return true;
    });
}

// The nearest spots first; only the first time all at once.
void NPCPool::Fill(float3 eye) {
    std::vector<std::pair<float, SpotRef*>> candidates;
    for (SpotRef& at : spots) {
        if (at.taken || at.early >= share || !at.group || !at.group->ActiveInScene()) continue;
        const float away = Across(at.anchor, eye);
        if (away <= activateDistance) candidates.emplace_back(away, &at);
    }
    std::ranges::sort(candidates);
    int budget = first ? maxActive : spawnPerCheck;
    for (const auto& [away, at] : candidates) {
        if (budget-- <= 0 || LiveCount() >= maxActive) break;
        Spawn(*at);
    }
}

void NPCPool::Spawn(SpotRef& at) {
    const NPCSpot& spot = *at.spot;
    if (spot.figure < 0 || spot.figure >= std::ssize(templates)) return;
    auto& parked = free[spot.figure];
    Ref<Object> figure;
    if (parked.empty()) {
        figure = Place(templates[spot.figure], {.parent = holder.Get()});
        if (!figure) return;
        ++created;
    } else {
        figure = parked.back();
        parked.pop_back();
    }
    auto* agent = figure->Get<NPCAgent>();
    if (agent) {
        agent->Habits() = spot;
        // The habits are his own copy, so turning the way round leaves the spot as it was for the
        // next one.
        if (lhd && spot.reverseInLHD) std::ranges::reverse(agent->points);
        agent->reverseInLHD = false;
    }
    // The pose is in the space of the set, so the parent comes first, and he is switched on only
    // when he stands there.
    figure->SetParent(at.group.Get(), Pose::KeepLocal);
    figure->SetLocalPosition(spot.localPos);
    figure->SetLocalRotation(spot.localRot);
    figure->SetActive(true);
    if (agent) agent->ResetForPool();
    at.taken = true;
    live.push_back({&at, figure});
}
