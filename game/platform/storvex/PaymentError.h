#pragma once

#include <string>
#include <utility>

namespace storvex {

enum class ErrorLevelType : int { CODED = 1, INTERNAL = 2 };
enum class ErrorLocationType : int {};

// An error of the payment service in detail.
class PaymentError {
    struct Fields {
        int errorCode = 0;
        std::string errorMessage;
        ErrorLevelType errorLevel{};
        ErrorLocationType errorLocation{};
    };

public:
    class Builder {
    public:
        Builder& setErrorCode(int value) { return fields.errorCode = value, *this; }
        Builder& setErrorMessage(std::string value) { return fields.errorMessage = std::move(value), *this; }
        Builder& setErrorLevel(ErrorLevelType value) { return fields.errorLevel = value, *this; }
        Builder& setErrorLocation(ErrorLocationType value) { return fields.errorLocation = value, *this; }
        PaymentError build() const { return PaymentError(*this); }

    private:
        friend PaymentError;
        Fields fields;
    };

    explicit PaymentError(const Builder& builder)
        : fields(builder.fields)
    {
    }

    int errorCode() const { return fields.errorCode; }
    // The words to show: the game's own for a known code, else the service's.
    std::string errorMessage() const;
    ErrorLevelType errorLevel() const { return fields.errorLevel; }
    ErrorLocationType errorLocation() const { return fields.errorLocation; }

private:
    Fields fields;
};

}
