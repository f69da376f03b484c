#pragma once

namespace orvanta {

// A place in a ring of objects that belong to others. A head alone is an empty ring; whoever is destroyed leaves it.
class Link {
public:
    Link() = default;
    Link(const Link&) {}
    Link& operator=(const Link&) { return *this; }
    ~Link() { Unlink(); }

    // For a head, it tells that the ring is not empty.
    bool IsLinked() const { return _next != this; }
    Link* Next() const { return _next; }
    void Unlink() {
        _before->_next = _next;
        _next->_before = _before;
        _next = _before = this;
    }
    // Only a head is called so.
    void Append(Link& last) {
        last.Unlink();
        last._before = _before;
        last._next = this;
        _before->_next = &last;
        _before = &last;
    }
    // Takes all that the other head holds.
    void AppendAll(Link& others) {
        while (others.IsLinked()) Append(*others._next);
    }

private:
    Link* _before = this;
    Link* _next = this;
};

} // namespace orvanta
