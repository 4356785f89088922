#pragma once

// What a screen sounds like when it is pressed, and when something good has happened.
struct WashSounds {
    static void Click();
    static void Upgrade();
    static void Good();
    static void Spray();
    static void Add(class Scene& scene);  // the source that they come from
};
