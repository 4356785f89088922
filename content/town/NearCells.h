#pragma once

#include "content/town/Cells.h"
#include "engine/objects/Object.h"

// All details of the town would take hundreds of megabytes. So those of a cell are made as one
// comes closer, beside the frames, and forgotten behind one.
class NearCells : public Component {
public:
    void Add(const Cell& cell, Object& root) { cells.push_back({cell, root}); }

    void OnFrame(float dt) override;

private:
    struct Entry {
        Cell cell;
        Ref<Object> root;  // has the far version's levels
        std::vector<Ref<Object>> near = {};
        bool there = false, making = false;
        int details = 0;  // for which the near ones were made, see Quality
    };
    Routine Make(Entry& entry);
    static void Show(Entry& entry, std::vector<MeshData> made);
    static void Forget(Entry& entry);

    std::vector<Entry> cells;
    int jobs = 0;
    int64_t shownIn = -1;  // which frame
    float sinceLook = 1;
};
