/*
 * Keeps distinct values in order of recency: a hash table finds the node of a value, and a doubly
 * linked list holds the order. InsertToHead adds a value or moves its node to the head, which
 * leaves the value untouched for longest at the tail. The table stores raw node pointers, so each
 * change to the list must be matched in the table.
 */
#pragma once

#include <memory>
#include <unordered_map>

#include "core/pool/ClassObjectPool.h"

namespace Game::inline Core::inline Resouces {

template <class T>
struct DoubleLinkedNode {
    DoubleLinkedNode* PrevNode = nullptr;
    DoubleLinkedNode* NextNode = nullptr;
    T Value{};
};

/// A list whose nodes come from a pool and keep their address. It owns the linked nodes.
template <class T>
class DoubleLinkedNodeList {
public:
    using Node = DoubleLinkedNode<T>;

    DoubleLinkedNodeList() = default;
    // A copy would own the same nodes and recycle them a second time.
    DoubleLinkedNodeList(const DoubleLinkedNodeList&) = delete;
    DoubleLinkedNodeList& operator=(const DoubleLinkedNodeList&) = delete;
    ~DoubleLinkedNodeList() {
        while (head_) RemoveNode(head_);
    }

    Node* Head() const { return head_; }
    Node* Tail() const { return tail_; }
    int NodeAmonut() const { return count_; }

    Node* AddToHead(T t) { return Link(Spawn(std::move(t)), nullptr, head_); }

    void RemoveNode(Node* node) {
        if (!node) return;
        // Unlinking needs the node's neighbours, so it comes before the reset. The reset drops the
        // value, which the pool would otherwise keep alive.
        Unlink(node);
        *node = {};
        _doubleLinkedNodePool.Recycle(std::unique_ptr<Node>(node));
    }

    void MoveToHead(Node* node) {
        if (!node || node == head_) return;
        Unlink(node);
        Link(node, nullptr, head_);
    }

private:
    Node* Spawn(T t) {
        // The list takes the node out of its unique_ptr and owns it raw while it is linked;
        // RemoveNode wraps it again for the pool.
        Node* node = _doubleLinkedNodePool.Spawn(true).release();
        node->Value = std::move(t);
        return node;
    }

    // A missing neighbour means an end of the list, so head_ or tail_ is written instead. In an
    // empty list both are.
    Node* Link(Node* node, Node* previous, Node* next) {
        node->PrevNode = previous;
        node->NextNode = next;
        (previous ? previous->NextNode : head_) = node;
        (next ? next->PrevNode : tail_) = node;
        ++count_;
        return node;
    }

    // The node's own links stay stale, so the caller must relink or reset it.
    void Unlink(Node* node) {
        (node->PrevNode ? node->PrevNode->NextNode : head_) = node->NextNode;
        (node->NextNode ? node->NextNode->PrevNode : tail_) = node->PrevNode;
        --count_;
    }

    ClassObjectPool<Node> _doubleLinkedNodePool{200};
    Node* head_ = nullptr;
    Node* tail_ = nullptr;
    int count_ = 0;
};

/// Values in the order of their last insertion, each once, with the latest at the head.
template <class T>
class AssetsMap {
public:
    void InsertToHead(const T& t) {
        // A new value gets a null pointer from the lookup, which tells it from a known one; the
        // reference then fills that same entry.
        if (auto*& node = _assetNodeDict[t]) {
            _doubleLinkedNodeList.MoveToHead(node);
        } else {
            node = _doubleLinkedNodeList.AddToHead(t);
        }
    }

    void Remove(const T& t) {
        if (const auto entry = _assetNodeDict.extract(t)) _doubleLinkedNodeList.RemoveNode(entry.mapped());
    }

    /// The oldest value; `T{}` when there is none.
    T Back() const { return _doubleLinkedNodeList.Tail() ? _doubleLinkedNodeList.Tail()->Value : T{}; }
    int Size() const { return _doubleLinkedNodeList.NodeAmonut(); }

private:
    DoubleLinkedNodeList<T> _doubleLinkedNodeList;
    std::unordered_map<T, DoubleLinkedNode<T>*> _assetNodeDict;
};

}  // namespace Game::inline Core::inline Resouces
