#pragma once

namespace storvex {

// The player's wish to be warned before spending more than an amount.
class PurchaseAlertSetting {
public:
    PurchaseAlertSetting() = default;
    PurchaseAlertSetting(bool purchaseAlert, double thresholdAmount)
        : fields{ purchaseAlert, thresholdAmount }
    {
    }

    bool purchaseAlert() const { return fields.purchaseAlert; }
    double thresholdAmount() const { return fields.thresholdAmount; }

    void setPurchaseAlert(bool value) { fields.purchaseAlert = value; }
    void setThresholdAmount(double value) { fields.thresholdAmount = value; }

private:
    struct Fields {
        bool purchaseAlert = false;
        double thresholdAmount = 0;
    };
    Fields fields;
};

// Whether a purchase is one to be warned about.
class PurchaseAlert {
public:
    PurchaseAlert() = default;
    PurchaseAlert(double totalAmount, double thresholdAmount, double price, bool purchaseAlert, bool displayAlert)
        : fields{ totalAmount, thresholdAmount, price, purchaseAlert, displayAlert }
    {
    }

    double totalAmount() const { return fields.totalAmount; }
    double thresholdAmount() const { return fields.thresholdAmount; }
    double price() const { return fields.price; }
    bool purchaseAlert() const { return fields.purchaseAlert; }
    bool displayAlert() const { return fields.displayAlert; }

private:
    struct Fields {
        double totalAmount = 0; // what the player has spent
        double thresholdAmount = 0;
        double price = 0;
        bool purchaseAlert = false; // the setting
        bool displayAlert = false; // the warning is due
    };
    Fields fields;
};

}
