/*
 * Tests how Ref and Handle see a counted object from its creation to its end. Each Tower raises
 * the caller's counter when it is built and lowers it in its destructor, so alive tells whether
 * the object still exists, which is a different matter from being marked as destroyed.
 */
#include "engine/base/Ref.h"
#include "engine/base/Error.h"

namespace orvanta {
namespace {

class Named { // an interface that knows nothing of counting
public:
    virtual ~Named() = default;
    virtual std::string Name() const = 0;
};

class Tower : public RefCounted, public Named {
public:
    explicit Tower(int32_t& alive) : _alive(alive) {
        ++_alive;
        // This must not end the object under construction.
        Ref self(this);
    }
    ~Tower() override {
        // Taking and dropping a reference here must not start the destruction again, or alive
        // would go down twice.
        Ref self(this);
        --_alive;
    }
    std::string Name() const override { return "tower"; }
    using RefCounted::MarkDestroyed;
    using RefCounted::TakeHandles;

private:
    int32_t& _alive;
};

TEST(Ref, MemoryLivesUntilTheLastReferenceGoes) {
    int32_t alive = 0;
    Ref<Tower> tower = New<Tower>(alive);
    Ref<Named> byInterface = tower;
    EXPECT_EQ(As<Tower>(byInterface), tower);
    tower = nullptr;
    // Named has no count of its own, yet the reference through it alone keeps the tower.
    EXPECT_EQ(alive, 1);
    EXPECT_EQ(byInterface->Name(), "tower");
    byInterface = nullptr;
    EXPECT_EQ(alive, 0);
}

TEST(Ref, HandlesTellDestroyedFromNeverSet) {
    int32_t alive = 0;
    Handle<Tower> handle;
    EXPECT_FALSE(handle.IsLost());
    EXPECT_THROW(handle->Name(), MissingObjectError);

    Ref<Tower> tower = New<Tower>(alive);
    handle = tower;
    Handle<Named> byInterface = handle;
    EXPECT_EQ(byInterface.Get()->Name(), "tower");

    tower->MarkDestroyed();
    EXPECT_FALSE(handle);
    EXPECT_TRUE(byInterface.IsLost());
    EXPECT_TRUE(Handle<Tower>(tower).IsLost()) << "a new look at a destroyed object";
    EXPECT_EQ(alive, 1) << "its memory stays for whoever still runs on it";
    EXPECT_THROW(handle->Name(), MissingObjectError);
}

TEST(Ref, HandlesFollowASuccessor) {
    int32_t alive = 0;
    Ref<Tower> former = New<Tower>(alive), next = New<Tower>(alive);
    Handle<Tower> toFormer = former, toNext = next;
    next->TakeHandles(*former);
    EXPECT_EQ(toFormer, next.get());
    former = nullptr;
    EXPECT_EQ(toFormer, toNext);
    // Both handles have led to next since TakeHandles, so its end loses both.
    next = nullptr;
    EXPECT_TRUE(toFormer.IsLost());
    EXPECT_TRUE(toNext.IsLost());
}

} // namespace
} // namespace orvanta
