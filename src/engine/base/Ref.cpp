/*
 * Ends the life of counted objects and keeps the cells through which handles see them. A cell is
 * made at the first handle, counts the object itself as one user, and is freed when the last user
 * leaves.
 */
#include "engine/base/Ref.h"

#include "engine/base/ClassName.h"
#include "engine/base/Error.h"

namespace orvanta {

RefCounted::~RefCounted() {
    MarkDestroyed();
    while (_cells) RefAccess::Leave(std::exchange(_cells, _cells->next));
}

void RefCounted::MarkDestroyed() {
    _destroyed = true;
    // There can be several cells, since TakeHandles adds those of another object.
    for (HandleCell* cell = _cells; cell; cell = cell->next) cell->object = nullptr;
}

bool RefCounted::HasHandles() const {
    for (const HandleCell* cell = _cells; cell; cell = cell->next)
        if (cell->users > 1) return true; // one of them is this object
    return false;
}

void RefCounted::TakeHandles(RefCounted& former) {
    if (&former == this) return;
    while (HandleCell* cell = former._cells) {
        former._cells = cell->next;
        // The cell moves along with the former object's share in it, so users stays as it is.
        cell->object = _destroyed ? nullptr : this;
        cell->next = std::exchange(_cells, cell);
    }
}

void RefCounted::Delete() {
    // A Ref taken inside a destructor must not delete again.
    _references = std::numeric_limits<int32_t>::min() / 2;
    // Marked before the delete, so handles already read none while derived destructors run.
    MarkDestroyed();
    delete this;
}

HandleCell* RefAccess::CellOf(RefCounted* object) {
    if (!object) return nullptr;
    // Starts at 1 for the object; the line below adds the caller's handle.
    if (!object->_cells) object->_cells = new HandleCell{object->_destroyed ? nullptr : object, 1, nullptr};
    ++object->_cells->users;
    return object->_cells;
}

void RefAccess::RaiseMissing(const HandleCell* cell, const std::type_info& type) {
    throw MissingObjectError(ClassName(type) + (cell ? " was destroyed" : " was never set"));
}

} // namespace orvanta
