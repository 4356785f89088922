#pragma once

class Object;

// Who waits for a train, on the benches and on the platform. The second ones get on when it comes,
// and others get off.
void PlaceWaiting(Object& station, bool large);
