#pragma once

namespace orvanta {

// A place in a ring of objects that belong to others. A head alone is an empty ring; whoever is destroyed leaves it.
class Link {
public:
    Link() = default;
    Link(const Link&) {}
    Link& operator=(const Link&) { return *this; }
    ~Link() { Unlink(); }

    bool IsLinked() const { return _next != this; } // of a head: the ring is not empty
    Link* Next() const { return _next; }
    void Unlink() {
        _before->_next = _next;
        _next->_before = _before;
        _next = _before = this;
    }
    void Append(Link& last) { // of a head
        last.Unlink();
        last._before = _before;
        last._next = this;
        _before->_next = &last;
        _before = &last;
    }
    void AppendAll(Link& others) { // all that the other head holds
        while (others.IsLinked()) Append(*others._next);
    }

private:
    Link* _before = this;
    Link* _next = this;
};

} // namespace orvanta
