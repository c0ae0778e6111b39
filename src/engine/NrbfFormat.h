#pragma once

/// The numbers of the MS-NRBF object-graph format, shared by its reader and writer.
namespace Nrbf {

enum class Record : unsigned char
{
    HEADER = 0,
    CLASS_WITH_ID = 1,
    SYSTEM_CLASS_WITH_MEMBERS = 2,
    CLASS_WITH_MEMBERS = 3,
    SYSTEM_CLASS_WITH_MEMBERS_AND_TYPES = 4,
    CLASS_WITH_MEMBERS_AND_TYPES = 5,
    STRING = 6,
    ARRAY = 7,
    TYPED_PRIMITIVE = 8,
    REFERENCE = 9,
    NOTHING = 10,
    END = 11,
    LIBRARY = 12,
    NOTHING_MULTIPLE_256 = 13,
    NOTHING_MULTIPLE = 14,
    ARRAY_OF_PRIMITIVES = 15,
    ARRAY_OF_OBJECTS = 16,
    ARRAY_OF_STRINGS = 17
};

/// What a member or an element is declared as.
enum class Kind : unsigned char
{
    PRIMITIVE = 0,
    STRING = 1,
    OBJECT = 2,
    SYSTEM_CLASS = 3,
    CLASS = 4,
    OBJECT_ARRAY = 5,
    STRING_ARRAY = 6,
    PRIMITIVE_ARRAY = 7
};

enum class Primitive : unsigned char
{
    BOOLEAN = 1,
    BYTE = 2,
    CHAR = 3,
    DECIMAL = 5,
    DOUBLE = 6,
    INT16 = 7,
    INT32 = 8,
    INT64 = 9,
    SBYTE = 10,
    SINGLE = 11,
    TIME_SPAN = 12,
    DATE_TIME = 13,
    UINT16 = 14,
    UINT32 = 15,
    UINT64 = 16,
    STRING = 18
};

/// The id of the graph's first object.
constexpr int ROOT_ID = 1;

} // namespace Nrbf
