/*
 * Finds with physics rays where a hand can lie on a car and how far it may move there. Find first
 * looks for a door mirror ahead and moves the person aside if it is in the way; Touch then chooses
 * between the side of the car and a surface seen from above. Room measures the free way last,
 * since it starts from the place, normal and axes already in the contact. The result holds for the
 * car as it stood at the time of the call.
 */
#include "car_wash/by_hand/HandContact.h"

#include "engine/physics/Physics.h"

#include <array>

namespace {

constexpr float3 Up{0, 1, 0}, Flat{1, 0, 1};

// How far the car goes on to both sides without a step, with room for a hand that goes in circles.
HandContact::Way Room(const HandContact& contact, float3 along, float farthest, float margin) {
    constexpr float Part = 0.06f, Above = 0.35f, Steepest = 0.045f;
    // Looks back at the surface from 0.35 metres outside it, so an even one gives 0.35 everywhere,
    // the value that last starts with. A miss is infinitely deep and thus ends the way like any
    // step.
    const auto depth = [&](float aside) {
        const auto hit = Physics::Ray(contact.place + along * aside + contact.normal * Above,
            -contact.normal, 2 * Above, {.triggers = false});
        return hit ? hit->distance : INFINITY;
    };
    const auto reached = [&](float side) {
        float way = 0, last = Above;
        while (way < farthest + margin) {
            const float next = depth(side * (way + Part));
            // Compared with the neighbour and not with the middle, so a gentle curve may go on.
            // More than 4.5 cm within 6 cm, about 37 degrees, counts as a step.
            if (std::abs(next - last) > Steepest) break;
            last = next;
            way += Part;
        }
        return side * (way - margin);
    };
    const HandContact::Way way{reached(-1), reached(1)};
    const float middle = (way.from + way.to) / 2;
    // Where there is less room than the two margins the ends cross. With 0.12 free on one side,
    // 0.24 on the other and a margin of 0.2 they are 0.08 and 0.04, so both become 0.06, the
    // middle of the room. Within needs from <= to, as std::clamp does.
    return way.from <= way.to ? way : HandContact::Way{middle, middle};
}

// How far along the car a door mirror stands out before him, if one does.
std::optional<float> MirrorBefore(float3 here, float3 ahead, float3 along) {
    constexpr int Aside = 14, HalfWidth = 4;  // in parts
    constexpr float Part = 0.06f, Sight = 1.5f, Out = 0.07f, BelowIt = 0.8f, Window = 0.5f;
    // The door below the mirror gives the distance to compare with; without a door there is
    // nothing to look for.
    const auto door = Physics::Ray(here + Up * BelowIt, ahead, Sight, {.triggers = false});
    if (!door) return {};
    float sum = 0;
    int found = 0;
    for (const float height : {0.97f, 1.05f, 1.13f, 1.21f, 1.29f}) {
        std::array<float, 2 * Aside + 1> away;
        for (int i = -Aside; i <= Aside; ++i) {
            const auto hit = Physics::Ray(
                here + along * (Part * float(i)) + Up * height, ahead, Sight, {.triggers = false});
            away[size_t(i + Aside)] = hit ? hit->distance : Sight;
        }
        // A mirror shows as a spot at least 7 cm nearer than what lies 24 cm to either side of it.
        // Both neighbours must still belong to the car, or its end would pass for a mirror, and
        // the spot may not lie behind the door's surface. With the door at 0.6 and neighbours at
        // 0.7 and 0.75, a spot at 0.5 counts.
        for (size_t i = HalfWidth; i + HalfWidth < away.size(); ++i) {
            const auto [nearer, farther] = std::minmax(away[i - HalfWidth], away[i + HalfWidth]);
            const bool hasCarBehind = farther < door->distance + Window;
            if (!hasCarBehind || nearer - away[i] < Out || away[i] > door->distance) continue;
            sum += Part * (float(i) - Aside);
            ++found;
        }
    }
    return found ? std::optional(sum / float(found)) : std::nullopt;
}

}  // namespace

HandContact HandContact::Find(float3 here, float3 wanted) {
    constexpr float ForArms = 0.42f;  // beside a mirror
    const float3 ahead = Unit((wanted - here) * Flat), along = glm::cross(Up, -ahead);
    const auto mirror = MirrorBefore(here, ahead, along);
    if (!mirror) return Touch(here, wanted);
    // Keeps the mirror on its side but at least 0.42 away. One at 0.1 is to be at 0.42, so he
    // moves by -0.32; one at 0.6 stays and so does he. The wanted place moves along with him,
    // which keeps his direction.
    const float beside = std::copysign(std::max(std::abs(*mirror), ForArms), *mirror);
    const float3 step = along * (*mirror - beside);
    HandContact contact = Touch(here + step, wanted + step);
    Way& way = contact.aside;
    // Both ends are limited, so that from stays at or below to. A mirror at 0.6 lets the hand go
    // no farther than 0.18 towards it.
    if (beside > 0)
        way = {std::min(way.from, beside - ForArms), std::min(way.to, beside - ForArms)};
    else
        way = {std::max(way.from, beside + ForArms), std::max(way.to, beside + ForArms)};
    return contact;
}

HandContact HandContact::Touch(float3 here, float3 wanted) {
    constexpr float Lowest = 0.35f, Highest = 1.42f, Sight = 2.5f;
    constexpr float HighestTop = 1.56f, OverTheEdge = 0.3f, Flattest = 0.5f, Above = 0.6f;
    constexpr float LeastTowardsHim = 0.75f;
    const float3 way = (wanted - here) * Flat, ahead = Unit(way);
    const auto side = [&](float height) {
        return Physics::Ray({here.x, here.y + height, here.z}, ahead, Sight, {.triggers = false});
    };
    auto hit = side(std::clamp(wanted.y - here.y, Lowest, Highest));
    std::optional<Hit> nearest;
    // The nearest of four heights tells where the car begins, whatever height was wanted.
    for (float height : {Lowest, 0.6f, 0.85f, 1.1f}) {
        const auto body = side(height);
        if (body && (!nearest || body->distance < nearest->distance)) nearest = body;
    }
    const float edge = nearest ? nearest->distance : INFINITY;
    // A bonnet ends below it, or round a corner of the car he looks at what lies far behind.
    const bool beyond = !hit || hit->distance > edge + OverTheEdge;
    if (beyond) hit = nearest;
    // A spoke or the edge of a gap may look anywhere.
    const bool even = hit && glm::dot(hit->normal, -ahead) > LeastTowardsHim;
    HandContact contact{.place = hit ? hit->point : wanted,
        .normal = even ? hit->normal : -ahead,
        .up = Up,
        .stand = here,
        .edge = edge};

    const float farthest = contact.edge + OverTheEdge;
    // From above if nothing near was hit at the wanted height, or if the place lies more than 0.2
    // metres behind the edge.
    if (beyond ||
        std::min(glm::length(way), glm::length((contact.place - here) * Flat)) > farthest - 0.1f) {
        const float3 over = here + ahead * std::min(glm::length(way), farthest);
        // Starts 2.16 metres above his feet and ends at 0.6, so the ground is never taken for a
        // top.
        const auto top = Physics::Ray(
            {over.x, here.y + HighestTop + Above, over.z}, -Up, HighestTop, {.triggers = false});
        contact.onTop = top && top->normal.y > Flattest && top->point.y < here.y + HighestTop;
        if (contact.onTop) {
            contact.place = top->point;
            contact.normal = top->normal;
            // Lying on a top, the hand moves away from him where it would go up on a side.
            contact.up = ahead;
        }
    }
    // The normal of a top points nearly straight up, and its cross product with Up would all but
    // vanish, hence his direction is used there.
    contact.along = Unit(glm::cross(Up, contact.onTop ? -ahead : contact.normal));
    contact.aside = Room(contact, contact.along, 0.75f, 0.2f);
    contact.upwards = Room(contact, contact.up, 0.15f, 0.13f);
    return contact;
}
