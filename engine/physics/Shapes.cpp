#include "engine/physics/BoxCollider.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/MeshCollider.h"

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape() const {
    return std::make_unique<btBoxShape>(ToBullet(size / 2.0f));
}

MeshCollider::MeshCollider(std::vector<float3> positions, std::vector<uint32_t> indices)
    : positions(std::move(positions)), indices(std::move(indices)) {
    if (!this->positions.empty()) bounds = {this->positions[0], this->positions[0]};
    for (float3 place : this->positions)
        bounds.Include(place);

    btIndexedMesh mesh;
    mesh.m_numTriangles = static_cast<int>(this->indices.size() / 3);
    mesh.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(this->indices.data());
    mesh.m_triangleIndexStride = 3 * sizeof(uint32_t);
    mesh.m_numVertices = static_cast<int>(this->positions.size());
    mesh.m_vertexBase = reinterpret_cast<const unsigned char*>(this->positions.data());
    mesh.m_vertexStride = sizeof(float3);
    mesh.m_vertexType = PHY_FLOAT;
    triangles = std::make_unique<btTriangleIndexVertexArray>();
    triangles->addIndexedMesh(mesh);
}

MeshCollider::~MeshCollider() = default;

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape() const {
    return std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true);
}
