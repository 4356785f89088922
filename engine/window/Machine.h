#pragma once

// Writes what the machine says of itself into Device::Now(). What may change, such as the network,
// is looked at again every few seconds.
void LookAtMachine();
