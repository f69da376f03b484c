/*
 * Measures two costs, each beside a yardstick: copying a tree of objects against building the same
 * tree piece by piece, and reading world matrices after moves against as many bare matrix
 * products. Trees made inside a timed pass are also ended in it, so they do not pile up and their
 * end is part of the time.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Templates.h"

namespace orvanta {

namespace {

class BenchWidget : public Component {
public:
    // Refers to another node of the tree, so a copy has to point it at the twin of that node.
    Handle<Transform> Place;
    std::string Title = "title";
    Vector3 Size;
    int32_t Count = 0;
    BOOST_DESCRIBE_CLASS(BenchWidget, (Component), (Place, Title, Size, Count), (), ())
};
const Registered<BenchWidget> registered;

SceneObject& MakeForm() { // 300 nodes, a component on each
    SceneObject& root = SceneObject::Create("form");
    Transform* parent = &root.GetTransform();
    for (int32_t i = 1; i < 300; ++i) {
        SceneObject& node = SceneObject::Create("node", parent);
        node.AddComponent<BenchWidget>().Place = parent;
        // Every tenth node becomes the parent of the next ten, and every fiftieth hands over to
        // the root: 1 to 10 hang on the root, 11 to 20 on node 10, 41 to 50 on node 40, 51 to 60
        // on the root again.
        if (i % 10 == 0) parent = i % 50 == 0 ? &root.GetTransform() : &node.GetTransform();
    }
    return root;
}

void InstantiateForm(benchmark::State& state) {
    SceneObject& form = MakeForm();
    for (auto _ : state) {
        DestroyObject(SceneObject::Instantiate(form));
        Lifecycle::EndDestroyed();
    }
    DestroyObject(&form);
    Lifecycle::EndDestroyed();
}
BENCHMARK(InstantiateForm)->Unit(benchmark::kMicrosecond);

void MakeFormInALoop(benchmark::State& state) { // the yardstick
    for (auto _ : state) {
        DestroyObject(&MakeForm());
        Lifecycle::EndDestroyed();
    }
}
BENCHMARK(MakeFormInALoop)->Unit(benchmark::kMicrosecond);

void WorldMatrices(benchmark::State& state) { // 5,000 nodes in trees of depth 6, 1 in 10 moved each frame
    std::vector<Transform*> nodes;
    std::vector<SceneObject*> roots;
    while (nodes.size() < 5000) {
        roots.push_back(&SceneObject::Create("root"));
        std::vector<Transform*> level{&roots.back()->GetTransform()};
        nodes.push_back(level[0]);
        for (int32_t depth = 1; depth < 6; ++depth) {
            std::vector<Transform*> next;
            for (Transform* parent : level)
                for (int32_t i = 0; i < 2; ++i) next.push_back(&SceneObject::Create("node", parent).GetTransform());
            nodes.insert(nodes.end(), next.begin(), next.end());
            level = next;
        }
    }
    // One tree has 1 + 2 + 4 + 8 + 16 + 32 = 63 nodes, so 80 trees make 5,040. The 40 cut off here
    // still exist and end with their root.
    nodes.resize(5000);
    float place = 0;
    for (auto _ : state) {
        // A new value in each pass, so that a move does not set the position a node already has.
        ++place;
        // Leaves and roots alike, spread over all trees.
        for (size_t i = 0; i < nodes.size(); i += 10) nodes[i]->SetLocalPosition({place, 0, 1});
        for (const Transform* node : nodes) benchmark::DoNotOptimize(node->WorldMatrix().m[12]);
    }
    for (SceneObject* root : roots) DestroyObject(root);
    Lifecycle::EndDestroyed();
}
BENCHMARK(WorldMatrices)->Unit(benchmark::kMicrosecond);

void MatrixProductsInALoop(benchmark::State& state) { // the yardstick
    std::vector<Matrix4> matrices(5000, Placement({1, 2, 3}, FromEuler({10, 20, 30}), {1, 1, 1}));
    for (auto _ : state)
        for (const Matrix4& matrix : matrices) {
            const Matrix4 product = matrices[0] * matrix;
            benchmark::DoNotOptimize(product.m[12]);
        }
}
BENCHMARK(MatrixProductsInALoop)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace orvanta
