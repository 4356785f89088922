#pragma once

#include "engine/scenes/Scenes.h"
#include "engine/sound/SoundSource.h"
#include "vehicles/driving/EngineSound.h"

class DriveCamera;

// What is heard of the vehicle that the player drives, from outside or from its cabin: the engine,
// the road, the air in its brakes, a beeper as it backs up, and what it runs into. That is felt,
// too.
class VehicleSound : public Component {
public:
    static std::vector<Asset> Assets(const EngineVoice& voice = EngineVoice::Heavy);
    static void PlaceOutside(SoundSource& source);  // where the vehicle is, and far to be heard

    Ref<DriveCamera> eye;
    // As it was built.
    const EngineVoice* voice = &EngineVoice::Heavy;
    float tuned = 1;
    bool hasAir = true;  // in its brakes; small ones neither hiss nor beep

    void OnCreate() override;
    void OnFrame(float dt) override;
    void OnLate(float) override;
    void OnContact(const Contact& contact) override;

private:
    enum Ear { Outside, InCabin, NotChosen };

    SoundSource& AddSource(const char* sound, bool loop);
    void ListenToBrakes(float speed);

    std::array<Ref<EngineSound>, 2> engines;
    Ear ear = NotChosen;
    Ref<SoundSource> road, beeper, once;
    float fastest = 0;  // since the brakes last hissed
    double nextThump = 0;
};
