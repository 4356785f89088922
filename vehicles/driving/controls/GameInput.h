#pragma once

// What the player asks of his vehicle with the controls on the screen. They write whatever they
// like; whoever reads it clamps it.
struct GameInput {
    static inline float accelAmount = 0;                       // below 0 it drives backwards
    static inline float steerAmount = 0;                       // of the arrows, to the right
    static inline float brakeAmount = 0, handbrakeAmount = 0;  // 0 to 1

    static inline bool reverse = false;  // of a locomotive
    static inline bool Jump = false;     // on foot; whoever jumps clears it

    static void Release() { accelAmount = steerAmount = brakeAmount = handbrakeAmount = 0; }
};
