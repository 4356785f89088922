#pragma once

#include "app/promotion/FeaturedGame.h"

// Adds the promotion to the loading panel, whose every opening wakes it.
FeaturedGame& AddPromotion(Box& loadingPanel);
