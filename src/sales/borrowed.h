// What something else has filled into a header, such as the order that was taken, or a project: it goes with that, unless somebody has
// changed it since.
//   borrowed_.take({&s.MONEDA, &centro.PROY}, [&] { … });            // fills them in
//   borrowed_.giveBack();
//   borrowed_.giveBack({}, &s.MONEDA);                               // but for this, which the next time gives back
#pragma once
#include "toolkit/dataset.h"

class Borrowed {
public:
    void take(const std::vector<Field *> &fields, const std::function<void()> &fill)
    {
        std::vector<One> all;
        for (Field *f : fields) if (f) all.push_back({f, f->value(), {}});
        fill();
        for (One &one : all) one.now = one.field->value();
        fields_ = all;
    }
    void giveBack(const std::function<bool(const Field &)> &stays = {}, const Field *later = nullptr)
    {
        std::vector<One> all = std::exchange(fields_, {});
        std::ranges::copy_if(all, std::back_inserter(fields_), [&](const One &one) { return one.field == later; });
        std::erase_if(all, [&](const One &one) { return one.field == later || (stays && stays(*one.field)); });
        for (One &one : all) if (one.field->value() != one.now) one.before = one.field->value();           // also where the next one changes it
        for (const One &one : all) *one.field = one.before;
    }
    void forget() { fields_.clear(); }
    bool isEmpty() const { return fields_.empty(); }
private:
    struct One { Field *field; Value before, now; };
    std::vector<One> fields_;
};
