#pragma once

#include "driving/train/WagonController.h"
#include "people/Walker.h"

// Who waits at a station gets on when the player's train has stopped there, and who has arrived
// gets off. Nobody runs after a train that leaves.
class Boarding : public Component {
public:
    std::vector<Ref<Walker>> waiting;   // on the platform
    std::vector<Ref<Walker>> arriving;  // switched off until they get off
    float3 exit{0};                     // where those go, in the station's space

    void OnFrame(float dt) override;

private:
    const WagonController* TrainAtPlatform();
    void Open(const WagonController& wagons);
    void Close();

    struct Way {
        Ref<Walker> walker;
        bool boards;
        float from;  // seconds after the doors have opened
    };
    void GoOn(Way& way) const;

    std::vector<Way> ways;
    Ref<Object> train;
    bool open = false;
    float stood = 0, seconds = 0;  // the train; since its doors opened
};
