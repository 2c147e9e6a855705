#pragma once

#include <algorithm>
#include <array>

namespace korvan {

// The natural cubic spline through N points: smooth, and straight at both ends.
template <class Number, int N>
class CubicSprine {
public:
    // Both arrays hold N numbers; the knots ascend.
    CubicSprine(const Number* knots, const Number* values)
    {
        std::copy_n(knots, N, x.begin());
        std::copy_n(values, N, a.begin());

        Numbers mu{};
        Numbers z{};
        for (int i = 1; i < N - 1; ++i) {
            const Number alpha = 3 * (a[i + 1] - a[i]) / width(i) - 3 * (a[i] - a[i - 1]) / width(i - 1);
            const Number pivot = 2 * (x[i + 1] - x[i - 1]) - width(i - 1) * mu[i - 1];
            mu[i] = width(i) / pivot;
            z[i] = (alpha - width(i - 1) * z[i - 1]) / pivot;
        }
        for (int i = N - 2; i >= 0; --i) {
            c[i] = z[i] - mu[i] * c[i + 1];
            b[i] = (a[i + 1] - a[i]) / width(i) - width(i) * (c[i + 1] + 2 * c[i]) / 3;
            d[i] = (c[i + 1] - c[i]) / (3 * width(i));
        }
    }

    // 0 outside the knots.
    Number calculate(Number at) const
    {
        for (int i = 0; i < N - 1; ++i) {
            if (x[i] <= at && at <= x[i + 1]) {
                const Number t = at - x[i];
                return a[i] + t * (b[i] + t * (c[i] + t * d[i]));
            }
        }
        return 0;
    }

private:
    using Numbers = std::array<Number, N>;

    Number width(int piece) const { return x[piece + 1] - x[piece]; }

    // Piece i is a + b t + c t^2 + d t^3 at x[i] + t.
    Numbers x{};
    Numbers a{};
    Numbers b{};
    Numbers c{};
    Numbers d{};
};

}
