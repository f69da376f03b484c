// Writes one template of a kind: its nodes, bones, components, clips and settings.
#pragma once

#include "assets/kinds/Kind.h"
#include "engine/base/Maths.h"

namespace orvanta {

class KindLibrary;
class ShapeLine;
struct ShapeModel;

class KindTemplate {
public:
    // The studio leaves out what needs the game's services.
    enum class Purpose { Game, Studio };

    // FormatError names file and line. What a family says of nodes that this body lacks is left out, and so are
    // components of classes that the program does not have.
    static std::string Write(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose);

private:
    struct Node {
        // The path starts at the root, and "." stands for the root itself.
        std::string Name, Path;
        const Node* Parent = nullptr;
        Vector3 Position, Euler, Scale{1, 1, 1};
        bool IsActive = true;
        std::string Template, Mesh;
        // The fields of each class.
        Ref<Dictionary> Components = New<Dictionary>();
    };
    struct Clip {
        std::string Name;
        float Length = 1;
        bool Loops = false;
        // The clip that follows when this one has ended.
        std::string Next;
        // The path of the node whose animator plays the clip; none stands for the model itself.
        std::string Holder;
        Ref<List> Curves = New<List>(), Events = New<List>(), ParameterCurves = New<List>();
    };

    KindTemplate(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose);
    void Measure(const ShapeModel& body);
    // The measures are filled in.
    std::vector<KindStatement> All(std::initializer_list<std::string_view> words) const;

    Node& AddNode(const std::string& name, const Node* parent, const Vector3& position = {});
    // A node that an own statement asks for must exist.
    Node* FindNode(std::string_view name, const KindStatement* asker = nullptr);
    void AddBody(const ShapeModel& body);
    void AddPiece(const KindStatement& statement);
    void Show(Node& node, const std::string& mesh, const std::string& material, const Ref<List>& bones = nullptr);
    Dictionary& ComponentOf(Node& node, std::string_view className);
    void AddView();
    void AddComponent(const KindStatement& statement);
    std::optional<Value> Resolved(const Value& value, const KindStatement& statement);
    std::optional<Value> Reference(std::string_view text, const KindStatement& statement);
    std::optional<Value> Effect(const std::string& text, const KindStatement& statement);
    Value WithAssetsApart(const Value& value);
    Ref<Dictionary> Written(const Node& node);

    // KindTemplate.Clips.cpp
    void ReadClips();
    void AddKeys(Clip& clip, const ShapeLine& line, const KindStatement& statement);
    void AddEvent(Clip& clip, const ShapeLine& line);
    std::optional<Value> ClipReference(std::string_view name);
    void AddAnimators();
    void AddAnimator(Node& node, const KindStatement& said, const std::vector<std::string>& names);

    const Kind& _kind;
    const KindTemplateName& _name;
    Purpose _purpose;
    Kind::Values _measures;
    // The root comes first, and parents come before their children.
    std::deque<Node> _nodes;
    std::vector<Clip> _clips;
    // The class of the view.
    std::string _view;
    Ref<Dictionary> _assets = New<Dictionary>();
};

} // namespace orvanta
