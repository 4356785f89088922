#include "content/test_track/TestTrack.h"
#include "games/Scenes.h"

std::vector<SceneEntry> GameScenes() {
    return {{"TestTrack", "TestTrack", BuildTestTrack, TestTrackAssets}};
}
