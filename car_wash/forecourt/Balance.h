#pragma once

class Object;
class VehicleQueueManager;

// Makes the business and its forecourt fit each other: so many customers that one machine sometimes
// waits for them, and three are only busy with some marketing, and so much to do that it pays to
// look after it.
void Balance(Object& business, VehicleQueueManager& queue);
