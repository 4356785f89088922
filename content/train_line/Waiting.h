#pragma once

class Object;

// Who waits for a train, on the benches and on the platform.
void PlaceWaiting(Object& station, bool large);
