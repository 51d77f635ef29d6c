/*
 * Cuts the member "data" out of an answer as raw text, without parsing what is in it. `DataOf`
 * goes through the names and values of the outermost object, and `Walk` finds the end of each
 * value by counting brackets.
 */
#include "server/requests/www_response_data.h"

namespace {

/// Steps through a JSON text that is known to be valid.
class Walk {
public:
    explicit Walk(std::string_view text) : _text(text) {}

    // Skips blanks but stays on the character it returns, so it can be asked twice. The end of the
    // text reads as '\0'.
    char Next() {
        _at = std::min(_text.find_first_not_of(" \t\r\n", _at), _text.size());
        return _at < _text.size() ? _text[_at] : '\0';
    }
    void Step() { ++_at; }
    // Returns the value as it stands, a text with its quotes. For [1,{"a":2}] the depth goes 1, 2,
    // 1, 0, and the value ends there.
    std::string_view Value() {
        Next();
        const std::size_t begin = _at;
        int depth = 0;
        do {
            const char c = _at < _text.size() ? _text[_at] : '\0';
            // Texts are skipped whole, so brackets inside them do not change the depth.
            if (c == '"')
                SkipText();
            else if (c == '{' || c == '[')
                ++depth, ++_at;
            else if (c == '}' || c == ']')
                --depth, ++_at;
            else if (depth > 0)
                _at = std::min(_text.find_first_of("\"{}[]", _at), _text.size());
            else
                _at = std::min(_text.find_first_of(",}] \t\r\n", _at), _text.size());
        } while (depth > 0 && _at < _text.size());
        return _text.substr(begin, _at - begin);
    }

private:
    void SkipText() {
        for (++_at; _at < _text.size() && _text[_at] != '"'; ++_at)
            if (_text[_at] == '\\') ++_at;
        _at = std::min(_at + 1, _text.size());
    }
    std::string_view _text;
    std::size_t _at = 0;
};

}  // namespace

JsonText WWWResponseData::DataOf(std::string_view answer) {
    // Without any '{' the walk gets an empty text, and the result stays "null".
    Walk walk(answer.substr(std::min(answer.find('{'), answer.size())));
    JsonText data{"null"};
    while (walk.Next() == '{' || walk.Next() == ',') {
        walk.Step();
        if (walk.Next() != '"') break;  // an empty object
        const std::string_view name = walk.Value();
        if (walk.Next() == ':') walk.Step();
        const std::string_view value = walk.Value();
        // Names still have their quotes here. Should "data" occur twice, the later one counts.
        if (name == "\"data\"") data.Text = value;
    }
    return data;
}
