#pragma once

#include "engine/objects/Object.h"

// A button that opens and closes a drop-down panel.
class TogglePanel : public Component {
public:
    Ref<Object> dropDownPanelObj;

    void Button_ToggleDropDownPanel() { dropDownPanelObj->SetActive(!dropDownPanelObj->Active()); }
};

// Tells when its object is hidden or goes.
class OnObjectDisabled : public Component {
public:
    std::function<void()> OnDisabledEvent;

    void OnDisable() override { OnDisabledEvent(); }
};
