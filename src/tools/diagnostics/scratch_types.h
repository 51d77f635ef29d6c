#pragma once
#include <map>
#include <string>
#include <vector>

/// Small types that developers try things out with. The game uses none of them.
namespace Test {

struct Tt2 {
    int t1 = 0;
    float t2 = 0;
};

struct FriendDataRequestPost {
    std::vector<std::string> UId;
    int Counter = 0;
    bool IsRegular = false, IsFbFriend = false, IsHash = false;
    std::map<std::string, int> WorldData, UserData;
};

struct Ddata {
    struct Point {
        float X = 0, Y = 0, Z = 0;
    };
    Point p1, p2, p3, p4, endP;
};

struct A {};
struct B : A {};
struct C : A {};
struct D {
    void Test(const C&) const {}
};
struct I {
    virtual ~I() = default;
    virtual void Test() = 0;
};

}  // namespace Test
