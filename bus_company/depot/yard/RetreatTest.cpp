#include "bus_company/depot/yard/Retreat.h"

#include "bus_company/depot/yard/Ways.h"

#include <gtest/gtest.h>

namespace {

// Two buses nose to tail: one has pulled out, the other wants to back into the place beside it.
class FaceToFace : public testing::Test {
protected:
    Movers movers;
    Mover &out = Add(1, 30), &in = Add(2, 31);
    std::vector<float3> tracks;

    Mover& Add(int uid, int slot) {
        Mover& bus = movers[uid];
        bus.bus = std::make_shared<BusState>();
        bus.bus->uid = uid;
        bus.bus->slot = slot;
        bus.StandAt(DepotYard::SlotPos(slot), DepotYard::SlotFwd(slot));
        bus.See();
        return bus;
    }
    FaceToFace() {
        out.legs = WayOut(out, Leg::Exit::Front);
        in.legs = {out.legs[0]};
        in.legs[0].reverse = true;
        out.speed = 3;
        while (out.legs[0].s < 12) {
            out.DriveOn(1 / 30.0f);
            tracks.push_back(out.place);
        }
        out.See();
        out.speed = 0;
        in.StandAt({60, 0, 60}, {1, 0, 0});  // anywhere but behind the other
        in.See();
        out.block = {.by = &in, .seconds = 7};
        in.block = {.by = &out, .seconds = 7};
    }
    float OffTracks() const {
        float off = 99;
        for (const float3 track : tracks)
            off = std::min(off, glm::distance(out.place, track));
        return off;
    }
};

TEST_F(FaceToFace, OneBacksUpOnItsOwnTracksAndGoesOnFromThere) {
    RetreatIfStuck(movers, out);
    ASSERT_TRUE(out.Backwards());
    EXPECT_FALSE(out.claim.held.empty());

    const float from = out.legs[0].s;
    for (int frame = 0; out.retreatTo >= 0 && frame < 900; ++frame) {
        const float3 before = out.place;
        out.speed = LimitWhileRetreating(movers, out);
        out.DriveOn(1 / 30.0f);
        out.See();
        EXPECT_LT(glm::distance(out.place, before), 0.1f);
        EXPECT_LT(OffTracks(), 0.1f);
    }
    EXPECT_NEAR(out.legs[0].s, from - 6, 0.1f);
    EXPECT_FALSE(out.Backwards());

    const float3 before = out.place;
    out.speed = 1;
    out.DriveOn(1 / 30.0f);
    EXPECT_LT(glm::distance(out.place, before), 0.1f);
}

TEST_F(FaceToFace, NobodyBacksIntoSomebodyBehindHim) {
    Mover& behind = Add(3, 30);
    behind.bus->status = BusStatus::Boarding;
    RetreatIfStuck(movers, out);
    EXPECT_FALSE(out.Backwards());
}

TEST_F(FaceToFace, OutOfARingTheHighestNumberReturnsToItsPlace) {
    Mover& third = Add(3, 40);
    third.legs = WayOut(third, Leg::Exit::Front);
    in.legs[0].reverse = false;
    out.block = {.by = &third, .seconds = 12};
    third.block = {.by = &out, .seconds = 12};
    out.stood = third.stood = 12;
    third.trail = {{0, third.place, third.ahead}, {4, third.place, third.ahead}};
    third.legs[0].s = 4;
    RetreatIfStuck(movers, out);
    EXPECT_FALSE(out.Backwards());
    RetreatIfStuck(movers, third);
    EXPECT_EQ(third.retreatTo, 0);
}

}  // namespace
