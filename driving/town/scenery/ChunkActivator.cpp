/*
 * Switches pieces of scenery on and off by the player's distance on the ground. The chunks are
 * listed once; at intervals those that have to change are queued, and a few are worked off in each
 * frame. A new player, a new range or a leap skips the queues and sets everything at once. The
 * queues point into the list of chunks, so it must not change while one is queued.
 */
#include "driving/town/scenery/ChunkActivator.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"

#include <algorithm>

namespace {

// Height doesn't count.
float DistXZ(float3 a, float3 b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace

int ChunkActivator::ActiveCount() const {
    return int(std::ranges::count(chunks, true, &Chunk::on));
}

bool ChunkActivator::IsKeep(std::string_view name) const {
    return std::ranges::any_of(
        keepPrefixes, [&](const std::string& prefix) { return name.starts_with(prefix); });
}

void ChunkActivator::Collect() {
    if (!contentRoot) contentRoot = FindObject("Content");
    if (!contentRoot) return;
    chunks.clear();
    for (const Object* group : contentRoot->Children()) {
        for (const Object* part : group->Children()) {
            Chunk chunk{.name = group->name + '/' + part->name, .centre = part->Position()};
            std::optional<Bounds> box;
            for (Object* piece : part->Children()) {
                // What is off already is left out, else coming near would switch it on.
                if (!piece->Active() || IsKeep(piece->name)) continue;
                chunk.visuals.emplace_back(piece);
                for (const MeshRenderer* renderer : piece->AllBelow<MeshRenderer>()) {
                    if (box)
                        box->Include(renderer->WorldBox());
                    else
                        box = renderer->WorldBox();
                }
            }
            if (chunk.visuals.empty()) continue;
            // Without a mesh the chunk's own position has to do.
            if (box) chunk.centre = box->Centre();
            chunks.push_back(std::move(chunk));
        }
    }
}

void ChunkActivator::SetPlayer(Object& followed) {
    player = followed;
    FullPass();
}

void ChunkActivator::SeeAsFarAs(float metres) {
    constexpr float OfThat = 0.6f, Least = 250, Rest = 100;
    // 1000 m give 600 and 700. 200 m would give 120, so the least of 250 holds, with 350 for
    // going.
    onRadius = std::max(Least, metres * OfThat);
    offRadius = onRadius + Rest;
    FullPass();
}

void ChunkActivator::OnFrame(float dt) {
    if (!player) {
        if (Object* found = FirstTagged("Player")) SetPlayer(*found);
        return;
    }
    const float3 place = player->Position();
    // The last place is that of the last check, so a leap is what he covers since then, not in one
    // frame.
    if (lastPos && DistXZ(*lastPos, place) > teleportDistance) return FullPass();
    timer += dt;
    if (timer >= checkInterval) Check(place);
    ProcessQueue(place);
}

void ChunkActivator::Check(float3 place) {
    timer = 0;
    lastPos = place;
    for (Chunk& chunk : chunks) {
        if (chunk.queued) continue;
        // At 650 m a chunk stays as it is, on or off, so driving to and fro at the edge doesn't
        // make it flicker.
        const bool near = DistXZ(chunk.centre, place) <= (chunk.on ? offRadius : onRadius);
        if (near == chunk.on) continue;
        chunk.queued = true;
        (near ? toOn : toOff).push_back(&chunk);
    }
}

// A few in each frame, what appears before what goes. Who has turned round meanwhile stays as he
// is.
void ChunkActivator::ProcessQueue(float3 place) {
    int left = maxTogglePerFrame;
    const auto drain = [&](std::deque<Chunk*>& queue, bool on) {
        while (left > 0 && !queue.empty()) {
            Chunk& chunk = *queue.front();
            queue.pop_front();
            chunk.queued = false;
            const float away = DistXZ(chunk.centre, place);
            // One that is passed over costs nothing of this frame's share, and a later check can
            // queue it again.
            if (on ? away > offRadius : away <= onRadius) continue;
            Set(chunk, on);
            --left;
        }
    };
    drain(toOn, true);
    drain(toOff, false);
}

void ChunkActivator::FullPass() {
    if (!player) return;
    toOn.clear();
    toOff.clear();
    lastPos = player->Position();
    timer = 0;
    for (Chunk& chunk : chunks) {
        // The queues are empty now, and a chunk still marked as queued would be passed over by
        // Check from then on.
        chunk.queued = false;
        Set(chunk, DistXZ(chunk.centre, *lastPos) <= onRadius);
    }
}

void ChunkActivator::Set(Chunk& chunk, bool on) {
    if (chunk.on == on) return;
    chunk.on = on;
    for (const Ref<Object>& piece : chunk.visuals) {
        if (piece) piece->SetActive(on);
    }
}
