// Records of one class, kept for another use. They come back as they were left. One thread at a time.
#pragma once
#include "values.h"
#include <vector>

namespace _Preset {

template <class T> class ClassPool {
public:
    // So many at once, and so many more whenever it has run empty.
    explicit ClassPool(int32_t nTheInit = 0, int32_t nTheGrow = 1) : _grow(nTheGrow) { Add(nTheInit); }

    Ptr<T> Pop() { // null: it is empty and does not grow
        if (_pool.empty()) Add(_grow);
        if (_pool.empty()) return nullptr;
        auto top = std::move(_pool.back());
        _pool.pop_back();
        ++_popcnt;
        return top;
    }
    void Free(Ptr<T> t) {
        _pool.push_back(std::move(t));
        ++_freecnt;
    }
    int64_t nRentalCnt() const { return _popcnt - _freecnt; }
    int32_t RemainCount() const { return static_cast<int32_t>(_pool.size()); }

private:
    void Add(int32_t nTheCnt) {
        for (int32_t i = 0; i < nTheCnt; ++i) _pool.push_back(Make<T>());
    }
    int64_t _popcnt = 0, _freecnt = 0;
    int32_t _grow;
    std::vector<Ptr<T>> _pool;
};

}
