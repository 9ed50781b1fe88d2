/*
 * Calculates a formula by recursive descent while it reads, building no tree. Each level calls the
 * one that binds tighter: Sum, Product, Signed, Power, Value, and a bracket or a function argument
 * starts again at Sum. All levels eat from the front of the same m_rest, so what one has taken is
 * gone for the next. Names are asked of the caller, and whatever doesn't fit throws record::Error.
 */
#include "formula.h"
#include "core/record.h"
#include "core/text.h"
#include <cmath>

namespace {

class Parser {
public:
    Parser(std::string_view text, const Names& names) : m_rest(text), m_names(names) {}
    // A sum must use up the whole formula: in "2 3" the 3 is left over and is an error.
    double All() {
        auto x = Sum();
        if (!Peek()) return x;
        throw record::Error("don't understand \"" + std::string(m_rest) + "\"");
    }

private:
    // Drops blanks first, so they may stand between any two signs. 0 means the end, which no Take
    // asks for.
    char Peek() {
        m_rest = Trim(m_rest);
        return m_rest.empty() ? 0 : m_rest[0];
    }
    bool Take(char c) {
        if (Peek() != c) return false;
        m_rest.remove_prefix(1);
        return true;
    }
    void Expect(char c) {
        if (!Take(c)) throw record::Error(std::string("a ") + c + " is missing before \"" + std::string(m_rest) + "\"");
    }
    double Sum() {
        auto x = Product();
        for (;;)
            if (Take('+'))
                x += Product();
            else if (Take('-'))
                x -= Product();
            else
                return x;
    }
    // Works from the left: 8/4/2 is 1. fmod keeps the sign of the left side, so -7 % 3 is -1.
    // Dividing by zero doesn't throw here.
    double Product() {
        auto x = Signed();
        for (;;)
            if (Take('*'))
                x *= Signed();
            else if (Take('/'))
                x /= Signed();
            else if (Take('%'))
                x = std::fmod(x, Signed());
            else
                return x;
    }
    // A minus binds looser than ^: -2^2 is -4.
    double Signed() { return Take('-') ? -Signed() : Power(); }
    // The exponent is read by Signed, which allows 2^-1 and makes powers group from the right:
    // 2^3^2 is 2^9 = 512.
    double Power() {
        auto x = Value();
        return Take('^') ? std::pow(x, Signed()) : x;
    }
    double Value() {
        if (Take('(')) {
            auto x = Sum();
            Expect(')');
            return x;
        }
        Peek();
        size_t n = 0;
        while (n < m_rest.size()
               && (isalnum(static_cast<unsigned char>(m_rest[n])) || m_rest[n] == '_' || m_rest[n] == '.'))
            ++n;
        auto word = m_rest.substr(0, n);
        m_rest.remove_prefix(n);
        if (word.empty()) throw record::Error("a number or a name is missing before \"" + std::string(m_rest) + "\"");
        // The order decides: a word that reads as a number is never looked up as a name, and one
        // before "(" is always a function.
        if (auto x = ParseNumber<double>(word)) return *x;
        if (Take('(')) return Function(word);
        if (auto x = m_names(word)) return *x;
        throw record::Error("nothing is named \"" + std::string(word) + "\"");
    }
    // The "(" is already taken. A known name with the wrong count of arguments, like floor(1, 2),
    // ends at the last throw.
    double Function(std::string_view name) {
        std::vector<double> x{Sum()};
        while (Take(',')) x.push_back(Sum());
        Expect(')');
        if (x.size() == 1) {
            if (name == "floor") return std::floor(x[0]);
            if (name == "round") return std::round(x[0]);
            if (name == "trunc") return std::trunc(x[0]);
            if (name == "sqrt") return std::sqrt(x[0]);
        }
        if (name == "min") return *std::min_element(x.begin(), x.end());
        if (name == "max") return *std::max_element(x.begin(), x.end());
        if (name == "pow" && x.size() == 2) return std::pow(x[0], x[1]);
        throw record::Error("there is no function \"" + std::string(name) + "\" of " + std::to_string(x.size()));
    }

    std::string_view m_rest;
    const Names& m_names;
};

}

double Calculate(std::string_view formula, const Names& names) { return Parser(formula, names).All(); }
