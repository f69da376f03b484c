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
    enum class Purpose { Game, Studio }; // the second leaves out what needs the game's services

    // FormatError names file and line. What a family says of nodes that this body lacks is left out, and so are
    // components of classes that the program does not have.
    static std::string Write(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose);

private:
    struct Node {
        std::string Name, Path; // Path: from the root, "." for itself
        const Node* Parent = nullptr;
        Vector3 Position, Euler, Scale{1, 1, 1};
        bool IsActive = true;
        std::string Template, Mesh;
        Ref<Dictionary> Components = New<Dictionary>(); // fields by class
    };
    struct Clip {
        std::string Name;
        float Length = 1;
        bool Loops = false;
        std::string Next;   // what follows when it has ended
        std::string Holder; // the path of the node whose animator plays it; none: the model itself
        Ref<List> Curves = New<List>(), Events = New<List>(), ParameterCurves = New<List>();
    };

    KindTemplate(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose);
    void Measure(const ShapeModel& body);
    std::vector<KindStatement> All(std::initializer_list<std::string_view> words) const; // with the measures filled in

    Node& AddNode(const std::string& name, const Node* parent, const Vector3& position = {});
    Node* FindNode(std::string_view name, const KindStatement* asker = nullptr); // an own statement must find it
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
    std::deque<Node> _nodes; // the root first; parents before their children
    std::vector<Clip> _clips;
    std::string _view; // its class
    Ref<Dictionary> _assets = New<Dictionary>();
};

} // namespace orvanta
