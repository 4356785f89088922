#pragma once

#include "bus_company/shell/Overlay.h"

class SettingsScreen : public OverlayPart {
public:
    void Fill(Box& body);
    void RenameModal();
};
