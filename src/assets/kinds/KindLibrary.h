// All kinds of content/models, and the files that come of them: templates, meshes, icons and the prewarm lists.
#pragma once

#include "assets/kinds/Kind.h"
#include "engine/draw/shapes/ShapeModel.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

class KindLibrary : public std::enable_shared_from_this<KindLibrary> { // its files hold it until they are read
public:
    // `more`: the text of one more file of kinds.
    static std::shared_ptr<KindLibrary> Read(const std::string& contentFolder, std::string more = {});

    const std::vector<Kind>& Kinds() const { return _kinds; }
    std::set<std::string> Bundles() const;
    std::vector<MadeFile> FilesOf(std::string_view bundle); // "": those that ship with the program
    const std::vector<ShapeBook>& Books();
    static std::string IconPath(const Kind& kind) { return "Icons/" + kind.File + "/" + kind.Title; }

    // For the templates. A piece is a part of shapes that a node of the kind shows.
    const ShapeModel& BodyOf(const Kind& kind, int32_t look); // its corners are only good for measuring
    static std::string MeshPath(const Kind& kind, int32_t look, std::string_view piece = {});
    static std::string PieceOf(const KindStatement& node); // its part, perhaps in colours of its own, or ""

private:
    std::string MeshText(std::span<const KindStatement> lines, int32_t look) const;
    void AddMeshes(const Kind& kind, std::vector<MadeFile>& files);
    void AddTemplates(const Kind& kind, std::vector<MadeFile>& files);
    void AddIcons(const Kind& kind, std::vector<MadeFile>& files) const;
    std::string PrewarmLists() const;

    std::string _folder;
    std::vector<Kind> _kinds;
    std::vector<std::string> _bookNames;
    std::vector<ShapeBook> _books; // read when first needed
    std::pair<const Kind*, int32_t> _lastAsked;
    ShapeModel _lastBody; // the levels of one look are mostly asked for in a row
};

} // namespace orvanta
