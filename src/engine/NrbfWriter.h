#pragma once

#include "engine/NrbfFormat.h"

#include <QByteArray>
#include <QString>

#include <string>
#include <vector>

/// Writes an object graph in the MS-NRBF format: the root first, then its parts in any order, linked by ids. After an
/// object or array has begun, as many values follow as it has members or elements.
class NrbfWriter
{
public:
    /// What a member or an element is declared as.
    struct Type
    {
        Nrbf::Kind kind = Nrbf::Kind::OBJECT;
        Nrbf::Primitive primitive{};
        QString className{};

        static Type Int() { return {Nrbf::Kind::PRIMITIVE, Nrbf::Primitive::INT32}; }
        static Type Float() { return {Nrbf::Kind::PRIMITIVE, Nrbf::Primitive::SINGLE}; }
        static Type Byte() { return {Nrbf::Kind::PRIMITIVE, Nrbf::Primitive::BYTE}; }
        static Type Text() { return {Nrbf::Kind::STRING}; }
        /// Of the program's own library.
        static Type Class(const QString& name) { return {Nrbf::Kind::CLASS, {}, name}; }
        static Type SystemClass(const QString& name) { return {Nrbf::Kind::SYSTEM_CLASS, {}, name}; }
        bool operator==(const Type&) const = default;
    };
    struct Member
    {
        QString name;
        Type type;
        bool operator==(const Member&) const = default;
    };

    /// The full name of the library that classes belong to; own classes in generic arguments carry it too.
    static QString Library();

    NrbfWriter();

    /// For a part that is referred to now and written later. The first object has Nrbf::ROOT_ID.
    int NewId() { return m_NextId++; }

    void BeginObject(int id, const Type& type, const std::vector<Member>& members);
    void BeginArray(int id, const Type& element, int length);

    void Int(int value);
    void Float(float value);
    void Byte(quint8 value);
    int Text(const QString& text); ///< its id, for others to refer to
    void Reference(int id);
    void Nothing(int count = 1);

    QByteArray Finish();

private:
    struct Layout
    {
        Type type;
        std::vector<Member> members;
        int id;
    };

    template <class T>
    void Number(T value);
    void Name(const QString& text);
    void Details(const Type& type);

    std::string m_Bytes;           ///< grows by a few bytes at a time, which byte arrays are slow at
    std::vector<Layout> m_Layouts; ///< of the first object of each class, for others like it to refer to
    int m_NextId;
};
