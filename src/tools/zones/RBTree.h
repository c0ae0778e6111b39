/*
 * Keeps elements in a balanced binary tree whose links live in the elements themselves, so that
 * neither Insert nor Remove allocates. The order is stored twice, in the child links and in the
 * chain of Prev and Next, and both methods update the two together. Each then calls a repair that
 * recolours and rotates until no red node has a red parent and every path down from the root
 * passes equally many black nodes. Rotations change the shape of the tree but not the chain.
 */
#pragma once

namespace Voronoi {

/// What an element of an RBTree derives from.
template <typename T>
struct RBNodeBase
{
    T* Parent = nullptr;
    T* Prev = nullptr; ///< the one before it in order
    T* Next = nullptr;
    T* Left = nullptr;
    T* Right = nullptr;
    bool Red = false;
};

/// A red-black tree without keys: the caller knows after which element a new one belongs. Each element knows its
/// neighbours in order, so nobody walks the tree for them. Elements belong to the caller.
template <typename T>
class RBTree
{
public:
    T* Root = nullptr;

    explicit operator bool() const { return Root; }

    static T* GetFirst(T* node)
    {
        while (node->Left)
            node = node->Left;
        return node;
    }

    static T* GetLast(T* node)
    {
        while (node->Right)
            node = node->Right;
        return node;
    }

    /// Puts an element right after a node, or first if there is none.
    void Insert(T* node, T* successor)
    {
        T* parent = node;
        if (node) {
            successor->Prev = node;
            successor->Next = node->Next;
            if (node->Next)
                node->Next->Prev = successor;
            node->Next = successor;
            // The place right after a node is its free right side or, if that is taken, the left
            // end of the right subtree. With 5 above 3 and 8, a new element after 5 becomes the
            // left child of 8.
            if (node->Right) {
                parent = GetFirst(node->Right);
                parent->Left = successor;
            } else {
                node->Right = successor;
            }
        } else {
            successor->Prev = nullptr;
            // In an empty tree there is no first element, so the new one becomes the root, with
            // neither parent nor neighbours.
            successor->Next = parent = Root ? GetFirst(Root) : nullptr;
            (parent ? parent->Left : Root) = successor;
            if (parent)
                parent->Prev = successor;
        }
        successor->Left = successor->Right = nullptr;
        successor->Parent = parent;
        successor->Red = true;
        RepairAfterInsert(successor);
    }

    void Remove(T* node)
    {
        if (node->Next)
            node->Next->Prev = node->Prev;
        if (node->Prev)
            node->Prev->Next = node->Next;
        // The tree links of the removed node stay as they are; Insert sets all of its fields anew
        // if it comes back.
        node->Prev = node->Next = nullptr;

        T* const left = node->Left;
        T* const right = node->Right;
        // With two children the next element in order takes over. It is the leftmost on the right,
        // so it has no left child to care for.
        T* const replacement = !left ? right : !right ? left : GetFirst(right);
        T* parent = node->Parent;
        Replace(node, replacement);

        bool removedRed = node->Red;
        T* lifted = replacement; // stands one level higher than before
        if (left && right) {
            // What counts is the colour that disappears from its place. The replacement takes on
            // the node's colour, so its own is the one that goes missing further down.
            removedRed = replacement->Red;
            replacement->Red = node->Red;
            replacement->Left = left;
            left->Parent = replacement;
            lifted = replacement->Right;
            if (replacement != right) {
                // Replace did not touch the replacement's own Parent, so it still names the old
                // one here. It must be read before it is overwritten below.
                parent = replacement->Parent;
                parent->Left = lifted;
                replacement->Right = right;
                right->Parent = replacement;
            } else {
                parent = replacement;
            }
            replacement->Parent = node->Parent;
        }
        if (lifted)
            lifted->Parent = parent;
        // Losing a red node leaves the number of black ones on each path as it was.
        if (!removedRed)
            RepairAfterRemove(lifted, parent);
    }

    void RotateLeft(T* node) { Rotate(node, &T::Left, &T::Right); }
    void RotateRight(T* node) { Rotate(node, &T::Right, &T::Left); }

private:
    using Side = T* RBNodeBase<T>::*;

    static bool IsRed(const T* node) { return node && node->Red; }

    /// Hangs another element where a node hung.
    void Replace(const T* node, T* other)
    {
        // Changes only the link from above. The caller sets the other element's Parent, as there
        // may be no other element.
        if (!node->Parent)
            Root = other;
        else
            (node->Parent->Left == node ? node->Parent->Left : node->Parent->Right) = other;
    }

    /// Lifts the child on the second side into the node's place; the node becomes its child on the first.
    void Rotate(T* node, Side down, Side up)
    {
        // This child must exist. Its inner subtree changes hands, which keeps the order: if 2 has
        // 4 on its right and 4 has 3 on its left, 4 rises, 2 becomes its left child and 3 the
        // right child of 2.
        T* const child = node->*up;
        Replace(node, child);
        child->Parent = node->Parent;
        node->Parent = child;
        node->*up = child->*down;
        if (node->*up)
            (node->*up)->Parent = node;
        child->*down = node;
    }

    void RepairAfterInsert(T* node)
    {
        while (IsRed(node->Parent)) {
            T* parent = node->Parent;
            // Exists, because the root is black between calls and a red parent is therefore not
            // the root.
            T* const grandparent = parent->Parent;
            const bool isLeft = parent == grandparent->Left;
            const Side near = isLeft ? Side(&T::Left) : Side(&T::Right);
            const Side far = isLeft ? Side(&T::Right) : Side(&T::Left);
            T* const uncle = grandparent->*far;
            grandparent->Red = true;
            // Both children of the grandparent turn black and it turns red, so the black count
            // stays; but it may now clash with its own parent, two levels up.
            if (IsRed(uncle)) {
                parent->Red = uncle->Red = false;
                node = grandparent;
                continue;
            }
            // An inner grandchild is first turned outwards, or the rotation below would only move
            // the clash to the other side.
            if (node == parent->*far) {
                Rotate(parent, near, far);
                parent = node;
            }
            parent->Red = false;
            Rotate(grandparent, far, near);
            break;
        }
        // The root may have turned red, as the first element or by recolouring. Black there adds
        // one to all paths alike.
        Root->Red = false;
    }

    /// The paths through a node, which may be none, lack one black node.
    void RepairAfterRemove(T* node, T* parent)
    {
        while (parent && !IsRed(node)) {
            // This also holds for an absent node: the other side has more black nodes, so it
            // cannot be empty too, and the sibling exists.
            const bool isLeft = node == parent->Left;
            const Side near = isLeft ? Side(&T::Left) : Side(&T::Right);
            const Side far = isLeft ? Side(&T::Right) : Side(&T::Left);
            T* sibling = parent->*far;
            // A red sibling has black children. After the rotation one of them is the new sibling,
            // so the cases below can count on a black one.
            if (sibling->Red) {
                sibling->Red = false;
                parent->Red = true;
                Rotate(parent, near, far);
                sibling = parent->*far;
            }
            if (IsRed(sibling->Left) || IsRed(sibling->Right)) {
                if (!IsRed(sibling->*far)) {
                    (sibling->*near)->Red = false;
                    sibling->Red = true;
                    Rotate(sibling, far, near);
                    sibling = parent->*far;
                }
                // The sibling takes the parent's place and colour, the parent adds a black node to
                // the short side, and the far child makes up for the sibling on the other.
                sibling->Red = parent->Red;
                parent->Red = (sibling->*far)->Red = false;
                Rotate(parent, near, far);
                return;
            }
            // Now both sides lack one black node, so the search goes on one level higher.
            sibling->Red = true;
            node = parent;
            parent = parent->Parent;
        }
        if (node)
            node->Red = false;
    }
};

} // namespace Voronoi
