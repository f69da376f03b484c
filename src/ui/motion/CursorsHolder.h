/*
 * An asset that pairs names with mouse textures, and holds the names of three usual states as
 * constants for its callers.
 */
#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

struct CursorNamePair {
    std::string Name;
    Handle<Texture2D> Texture;
};
// The fields are described under their C++ names, so a rename also changes what reflection sees.
BOOST_DESCRIBE_STRUCT(CursorNamePair, (), (Name, Texture))

class CursorsHolder : public DataAsset { // what the mouse looks like, by name
public:
    static constexpr std::string_view NORMAL_CURSOR_NAME = "normal", HIGHLIGHTED_CURSOR_NAME = "highlighted",
                                      PRESSED_CURSOR_NAME = "pressed";
    ~CursorsHolder() override;
    std::vector<CursorNamePair> Cursors;
    Handle<Texture2D> GetCursorByName(std::string_view name) const; // none when missing
    BOOST_DESCRIBE_CLASS(CursorsHolder, (DataAsset), (Cursors), (), ())
};

} // namespace orvanta
