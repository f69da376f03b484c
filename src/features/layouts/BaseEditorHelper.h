#pragma once

namespace orvanta {

class SceneObject;
class MapView;
class SaveData;

class BaseEditorHelper { // layouts of the base that the player has saved
public:
    static std::vector<std::string> GetLayoutKeys();
    static Handle<SceneObject> MakeBaseScreenshot(SaveData& layout, MapView& view);
};

} // namespace orvanta
