#pragma once

#include "engine/base/Math.h"

#include <btBulletDynamicsCommon.h>

// For the sources of this folder. The physics library takes our axes as they are.

inline btVector3 ToBullet(float3 v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(quat q) {
    return {q.x, q.y, q.z, q.w};
}
inline btTransform ToBullet(float3 place, quat turn) {
    return btTransform(ToBullet(turn), ToBullet(place));
}
inline float3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline quat FromBullet(const btQuaternion& q) {
    return quat(float(q.w()), float(q.x()), float(q.y()), float(q.z()));
}
