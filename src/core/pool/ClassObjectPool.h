#pragma once

#include <memory>
#include <vector>

#include "core/Prelude.h"
#include "engine/base/Console.h"

namespace Game {

/// Idle bookkeeping records, made up front so that loading makes no new ones. Whoever spawns a record owns it until it
/// is recycled, and clears it before that: the pool resets nothing.
template <class T>
class ClassObjectPool {
public:
    /// Keeps at most `maxCount` idle records, any number when that is 0 or less.
    explicit ClassObjectPool(int maxCount) : objectMaxCount(maxCount) {
        for (int i = 0; i < maxCount; ++i) poolStack.push_back(std::make_unique<T>());
    }

    std::unique_ptr<T> Spawn(bool createIfEmpty) {
        if (poolStack.empty()) return createIfEmpty ? std::make_unique<T>() : nullptr;
        std::unique_ptr<T> object = std::move(poolStack.back());
        poolStack.pop_back();
        return object;
    }

    /// `false` when the record is missing, or dropped because the pool is full.
    bool Recycle(std::unique_ptr<T> objectPool) {
        if (!objectPool) {
            Console::Error("类对象为空，资源回收失败！");
            return false;
        }
        if (objectMaxCount > 0 && std::ssize(poolStack) >= objectMaxCount) return false;
        poolStack.push_back(std::move(objectPool));
        return true;
    }

private:
    std::vector<std::unique_ptr<T>> poolStack;
    int objectMaxCount;
};

}  // namespace Game
