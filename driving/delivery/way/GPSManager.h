#pragma once

#include "engine/objects/Object.h"

class GameManager;

// A point in the middle of a street that the navigation knows, and where one may drive on from
// there.
class GPSNode : public Component {
public:
    struct Connection {
        Ref<GPSNode> targetNode;
        bool bidirectional = false;  // the other one has the way back
    };
    std::vector<Connection> connections;
    bool isConnector = false;  // streets meet here, or a yard begins: nobody sets out from here

    void ConnectTo(GPSNode& target, bool bidirectional);
};

// The streets as the navigation knows them, and where the player wants to go.
class GPSManager : public Component {
public:
    static constexpr int Order = -10;  // others ask it when they begin
    static inline Ref<GPSManager> Instance;

    Ref<GameManager> gameManager;
    Ref<Object> Player;  // the vehicle, also while he walks
    int currentDestinationIndex = 0;
    std::vector<Ref<GPSNode>> nodes;

    void RefreshNodes();
    Object* GetDestination(int index) const;  // none if there is no such city
    Object* GetCurrentDestination() const { return GetDestination(currentDestinationIndex); }
    void SetDestination(int index);

    GPSNode* GetNearestNode(float3 place) const;
    // Over the fewest nodes; empty if there is no way.
    std::vector<GPSNode*> FindPath(GPSNode* start, GPSNode* goal) const;
    static float LengthOf(const std::vector<GPSNode*>& path);

    void OnCreate() override;
    void OnStart() override;
};
