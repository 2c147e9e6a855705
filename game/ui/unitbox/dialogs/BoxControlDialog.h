#pragma once

#include "game/base/callIfSet.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/unitbox/BoxControlable.h"
#include "game/ui/unitbox/dialogs/UnitBoxControlDialogBase.h"
#include "game/ui/unitbox/dialogs/filterSwitches.h"
#include "game/ui/unitbox/dialogs/sortPanel.h"

namespace korvan {

// The page of orders that most lists share.
constexpr SortPanel SORT_PAGE{
    .layout = Resources::Layout::Modal54Parts2,
    .orderSwitch = 37,
    .firstButton = 25,
    .firstCaption = 1,
    .buttonCount = 12,
};

// The dialog that sorts and filters one kind of list. Every choice reaches the list and the settings at once, and
// closing undoes nothing. A dialog derives from it and supplies the table of what is its own:
//
//     const FriendBoxControlDialog::Kind KIND{ .orders = { { "dialog_common_modal04.4", FAVORITE }, ... }, ... };
//     FriendBoxControlDialog::FriendBoxControlDialog() : BoxControlDialog(KIND) {}
//
//     auto dialog = FriendBoxControlDialog::create(token);
//     dialog->setScrollView(list);
//     dialog->show();
template <class SortType, class FilterType>
class BoxControlDialog : public UnitBoxControlDialogBase {
public:
    using Controlable = BoxControlable<SortType, FilterType>;
    using FilterTypes = std::vector<FilterType>;

    struct Kind {
        SortPanel sortPage = SORT_PAGE;
        std::vector<SortChoice<SortType>> orders;
        FilterPanel<FilterType> filters;
        std::vector<int> hiddenNodes; // of the filters' layout: what this list doesn't offer

        // Where the choices are kept.
        void (*saveSortType)(SortType type);
        void (*saveSortInReverse)(bool inReverse);
        void (*saveFilterTypes)(const FilterTypes& types);
        Tab (*getTab)();
        void (*saveTab)(Tab tab);
    };

    // Of the base and of one kind.
    static void getRequiredAssets(AssetNames& files, const Kind& kind)
    {
        UnitBoxControlDialogBase::getRequiredAssets(files);
        addSortPanelAssets(files, kind.sortPage);
        files.insert(Resources::getPath(kind.filters.layout));
    }

    // The list that it controls, which outlives it.
    void setScrollView(Controlable* controlled)
    {
        list = controlled;
        setPages(createSortPage(), createFilterPage(), kind.getTab());
    }

    // Follows the choice of an order, which also closes the dialog.
    void setSortCallback(std::function<void(SortType)> callback) { sortCallback = std::move(callback); }
    // Follows every change of the filters.
    void setFilterCallback(std::function<void(bool isFiltered)> callback) { filterCallback = std::move(callback); }

protected:
    explicit BoxControlDialog(const Kind& kind)
        : kind(kind)
    {
    }

    virtual engine::Ref<LayoutLoaderNode> createFilterPage()
    {
        auto page = loadLayout(token, kind.filters.layout);
        for (int tag : kind.hiddenNodes)
            page->child(tag)->setVisible(false);
        offerFilters<FilterType>(*page, kind.filters,
            {
                .isListening = [this] { return isTapping(); },
                .getChosen = [this] { return list->getFilterTypes(); },
                .onChanged = [this](const FilterTypes& types) { filterBy(types); },
            });
        return page;
    }

private:
    engine::Ref<LayoutLoaderNode> createSortPage()
    {
        auto page = createSortPanel(
            token, kind.sortPage, list->isSortedInReverse(), [this](bool inReverse) { sortOrderChanged(inReverse); });
        offerOrders<SortType>(*page, kind.sortPage, kind.orders, [this](SortType type) { sortBy(type); });
        return page;
    }

    void sortBy(SortType type)
    {
        if (isDismissing)
            return;
        list->sortBy(type, list->isSortedInReverse());
        kind.saveSortType(type);
        callIfSet(sortCallback, type);
        dismiss();
    }

    void sortOrderChanged(bool inReverse)
    {
        kind.saveSortInReverse(inReverse);
        list->sortBy(list->getSortType(), inReverse);
    }

    void filterBy(const FilterTypes& types)
    {
        kind.saveFilterTypes(types);
        list->filterBy(types);
        callIfSet(filterCallback, !types.empty());
    }

    void rememberTab(Tab tab) override { kind.saveTab(tab); }

    const Kind& kind;
    Controlable* list = nullptr;
    std::function<void(SortType)> sortCallback;
    std::function<void(bool)> filterCallback;
};

}
