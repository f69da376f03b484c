// All kinds of content/models, and the files that come of them: templates, meshes, icons and the prewarm lists.
#pragma once

#include "assets/kinds/Kind.h"
#include "engine/draw/shapes/ShapeModel.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

// Its files hold the library until they are read.
class KindLibrary : public std::enable_shared_from_this<KindLibrary> {
public:
    // `more`: the text of one more file of kinds.
    static std::shared_ptr<KindLibrary> Read(const std::string& contentFolder, std::string more = {});

    const std::vector<Kind>& Kinds() const { return _kinds; }
    std::set<std::string> Bundles() const;
    // An empty name stands for those that ship with the program.
    std::vector<MadeFile> FilesOf(std::string_view bundle);
    const std::vector<ShapeBook>& Books();
    static std::string IconPath(const Kind& kind) { return "Icons/" + kind.File + "/" + kind.Title; }

    // For the templates. A piece is a part of shapes that a node of the kind shows.
    // The corners of the body are only good for measuring.
    const ShapeModel& BodyOf(const Kind& kind, int32_t look);
    static std::string MeshPath(const Kind& kind, int32_t look, std::string_view piece = {});
    // Gives the part of the node, perhaps in colours of its own, or an empty text.
    static std::string PieceOf(const KindStatement& node);

private:
    std::string MeshText(std::span<const KindStatement> lines, int32_t look) const;
    void AddMeshes(const Kind& kind, std::vector<MadeFile>& files);
    void AddTemplates(const Kind& kind, std::vector<MadeFile>& files);
    void AddIcons(const Kind& kind, std::vector<MadeFile>& files) const;
    std::string PrewarmLists() const;

    std::string _folder;
    std::vector<Kind> _kinds;
    std::vector<std::string> _bookNames;
    // The books are read when they are first needed.
    std::vector<ShapeBook> _books;
    std::pair<const Kind*, int32_t> _lastAsked;
    // The levels of one look are mostly asked for in a row.
    ShapeModel _lastBody;
};

} // namespace orvanta
