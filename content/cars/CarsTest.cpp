#include "content/cars/CarBody.h"

#include <gtest/gtest.h>

// Twenty of them stand in one picture.
TEST(Cars, HaveFewTriangles) {
    for (const CarShape& car : CarShapes()) {
        SCOPED_TRACE(car.name);
        EXPECT_LE(
            CarBody(car).Triangles() + CarLamps(car).Triangles() + 2 * CarAxle(car).Triangles(),
            10'500u);
        EXPECT_LE(FarCar(car).Triangles(), 2'600u);
    }
}
