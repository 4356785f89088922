#pragma once

class NPCPool;
class Scene;

// People all over the town, as far as somebody looks: they stroll along the streets, wait for
// buses, eat at stalls, cross at the signals, and pass the time on the square.
NPCPool& AddCrowd(Scene& scene);
