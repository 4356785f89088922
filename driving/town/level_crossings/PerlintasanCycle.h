#pragma once

#include "engine/objects/Object.h"
#include "engine/sound/SoundSource.h"

// A level crossing on which a train comes now and then, as long as the player is not far. Its
// object's name has to begin with "Perlintasan": then it stays awake while nobody looks.
//
// Who gets caught between the arms loses nothing: they rise for him, and the train waits.
class PerlintasanCycle : public Component {
public:
    std::vector<Ref<Object>> arms;  // turn about their x axis
    Ref<SoundSource> bell;
    std::vector<Ref<Object>> blockers;  // are there while it is closed
    // Runs along its parent's z axis. The road lies at 0, and the front of the train at its pivot.
    Ref<Object> train;
    float trainStartZ = -260, trainEndZ = 260, trainLength = 78;
    float trainSpeed = 22;
    float2 intervalRange{70, 140};  // seconds between two trains
    float warningTime = 7;          // seconds from the bell to the train
    float armMoveTime = 3, openAngle = -82;
    float activeDistance = 450;
    float armsAway = 5.2f, roadHalf = 3.6f;  // from the middle of the track, and of the road

    void SetArms(float angle);
    void SetBlockers(bool on);

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    Routine Run();
    Routine Cycle();
    Routine MoveArms(float from, float to);
    Routine PassTrain(float secondsAhead);
    Routine RunOut();
    bool PlayerIsNear();
    bool SomebodyWithin(float alongRoad) const;  // so far to both sides of the track
    void TurnArms();
    float TrainZ() const { return train->LocalPosition().z; }
    void MoveTrain();

    Ref<Object> player;
    bool busy = false;
    float wantedAngle = 0, armAngle = 0;
    float speed = 0;  // of the train
};
