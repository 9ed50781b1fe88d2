#pragma once
#include "engine/scene/scene.h"

namespace KVR7 {

// An object from a pool has what its last user gave it.
template <class T> T& GetOrAdd(engine::GameObject& object) {
    auto* pComponent = object.Get<T>();
    return pComponent ? *pComponent : object.Add<T>();
}
}
