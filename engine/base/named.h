// Members of a class with their names, for code that reads them from files: FIELDS(Panel, ButtonClose, ButtonWear)
// stands for Named{"ButtonClose", &Panel::ButtonClose}, Named{"ButtonWear", &Panel::ButtonWear}, so that you write each
// name once.
#pragma once

namespace engine {

template <class Place>
struct Named {
  const char* name;
  Place place;  // pointer to a member or a method
};

}  // namespace engine

// A macro can't call itself, but it can leave a call for the next pass: 4^4 passes are enough for 256 names.
#define FIELDS(Class, ...) NAMED_PASS_4(NAMED_EACH(Class, __VA_ARGS__))
#define NAMED_EACH(Class, field, ...) \
  ::engine::Named{#field, &Class::field} __VA_OPT__(, NAMED_AGAIN NAMED_NOW(Class, __VA_ARGS__))
#define NAMED_AGAIN() NAMED_EACH
#define NAMED_NOW ()
#define NAMED_PASS_4(...) NAMED_PASS_3(NAMED_PASS_3(NAMED_PASS_3(NAMED_PASS_3(__VA_ARGS__))))
#define NAMED_PASS_3(...) NAMED_PASS_2(NAMED_PASS_2(NAMED_PASS_2(NAMED_PASS_2(__VA_ARGS__))))
#define NAMED_PASS_2(...) NAMED_PASS_1(NAMED_PASS_1(NAMED_PASS_1(NAMED_PASS_1(__VA_ARGS__))))
#define NAMED_PASS_1(...) __VA_ARGS__
