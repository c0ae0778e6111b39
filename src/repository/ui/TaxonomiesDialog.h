#pragma once

#include "engine/Json.h"
#include "repository/RepositoryManager.h"
#include "repository/TaxonomyManager.h"
#include "ui/DialogController.h"

#include <QAbstractListModel>
#include <QStringList>

/// The rows of one column, each a map `entry`. It stays where it was scrolled to while they only look different.
class TagColumn : public QAbstractListModel
{
public:
    using QAbstractListModel::QAbstractListModel;

    void Show(const QVariantList& rows);
    QStringList Names() const;

    int rowCount(const QModelIndex&) const override { return int(m_Rows.size()); }
    QHash<int, QByteArray> roleNames() const override { return {{Qt::DisplayRole, "entry"}}; }
    QVariant data(const QModelIndex& index, int) const override { return m_Rows.at(index.row()); }

private:
    QVariantList m_Rows;
};

/// Picks tags from the tree of one provider, column by column: whose tags they are, then from the roots, which only
/// hold others, to the leaves.
class TaxonomiesDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    /// Four: scopes, roots, their children, and all below. Rows have `name`, `canOpen`, `canPick`, `isOpen`,
    /// `isPicked`.
    Q_PROPERTY(QVariantList columns READ Columns CONSTANT)
    Q_PROPERTY(bool hasScopes READ HasScopes NOTIFY Changed)
    Q_PROPERTY(QStringList picked READ Picked NOTIFY Changed)
    Q_PROPERTY(bool canRefresh READ CanRefresh NOTIFY Changed)
    Q_PROPERTY(bool canDelete MEMBER m_CanDelete NOTIFY Changed)

public:
    using Provider = RepositoryManager::Provider;
    using Tags = TaxonomyManager::Taxonomies;
    using TaxonomiesSetCallback = std::function<void(const Tags& tags)>;

    void StartDialog(Tags activeTaxonomies, TaxonomiesSetCallback callbackOk, Provider provider, bool showDelete);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { DialogController::Close<TaxonomiesDialog>(); }
    bool HasOwnChanges() const override { return !m_CanDelete && activeTaxList != m_Before; } ///< else it is a filter

    Q_INVOKABLE void ItemClicked(int column, int row); ///< opens what lies below it, or picks what has nothing there
    Q_INVOKABLE void TaxonomyToggled(int column, int row);
    Q_INVOKABLE void Remove(int picked);
    Q_INVOKABLE void Refresh(); ///< asks the provider anew
    Q_INVOKABLE void OnDeletePressed();

    static Json State(); ///< for scripts; null while it is closed

private:
    static constexpr int LEVELS = 3;
    struct Level
    {
        Tags tags;
        std::shared_ptr<Taxonomy> open; ///< whose children the next column shows
    };

    /// Roots only hold others, but servers may have tags without any order.
    bool CanPick(const Taxonomy& tag) const;
    void Take(const Provider& provider, const TaxonomyManager::Tree& tree);
    void OpenScope(size_t scope);
    void Renew();
    void Toggle(const std::shared_ptr<Taxonomy>& tag);
    bool HasScopes() const { return m_Tree && !m_Tree->scopes.empty(); }
    bool CanRefresh() const { return m_Provider && TaxonomyManager::HasOwnTree(*m_Provider); }
    QVariantList Columns() const;
    QStringList Picked() const;

    Provider m_Provider;
    TaxonomiesSetCallback m_CallbackOk;
    TaxonomyManager::Tree m_Tree;
    Tags activeTaxList;
    Tags m_Before;
    std::optional<size_t> m_Scope; ///< the open one
    Level m_Levels[LEVELS];
    TagColumn m_Columns[1 + LEVELS];
    bool m_CanDelete = false;
};

namespace DialogController {
inline void OpenTaxonomiesDialog(TaxonomiesDialog::Tags activeTaxonomies,
                                 TaxonomiesDialog::TaxonomiesSetCallback callbackOk,
                                 TaxonomiesDialog::Provider provider, bool showDelete)
{
    Open<TaxonomiesDialog>(std::move(activeTaxonomies), std::move(callbackOk), std::move(provider), showDelete);
}
} // namespace DialogController
