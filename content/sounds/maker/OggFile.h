#pragma once

#include "content/sounds/maker/Track.h"

bool WriteOgg(const std::string& path, const Track& track);
