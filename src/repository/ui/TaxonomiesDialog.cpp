#include "repository/ui/TaxonomiesDialog.h"

#include "engine/JsonRecord.h"
#include "project/BoardManager.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

namespace {

auto WithId(const TaxonomiesDialog::Tags& tags, int id)
{
    return std::ranges::find(tags, id, [](const auto& tag) { return tag->id; });
}

QStringList NamesOf(const QVariantList& rows)
{
    QStringList names;
    for (const QVariant& row : rows)
        names << row.toMap().value(QStringLiteral("name")).toString();
    return names;
}

} // namespace

void TagColumn::Show(const QVariantList& rows)
{
    if (NamesOf(rows) != Names()) {
        beginResetModel();
        m_Rows = rows;
        endResetModel();
    } else if (!rows.isEmpty()) {
        m_Rows = rows;
        Q_EMIT dataChanged(index(0), index(int(rows.size()) - 1));
    }
}

QStringList TagColumn::Names() const
{
    return NamesOf(m_Rows);
}

// ---- Opening and closing

void TaxonomiesDialog::StartDialog(Tags activeTaxonomies, TaxonomiesSetCallback callbackOk, Provider provider,
                                   bool showDelete)
{
    m_Before = activeTaxList = std::move(activeTaxonomies);
    m_CallbackOk = std::move(callbackOk);
    m_Provider = std::move(provider);
    m_CanDelete = showDelete;
    Take(m_Provider, nullptr);
    BoardManager::m_TaxonomyManager->GetTaxonomiesForProfile(
        m_Provider,
        [this, asked = m_Provider](bool success, const TaxonomyManager::Tree& tree) {
            if (success)
                Take(asked, tree);
            else
                DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("tagsNotReached")));
        },
        false);
}

void TaxonomiesDialog::OkButtonClicked()
{
    DialogController::Close<TaxonomiesDialog>();
    m_CallbackOk(activeTaxList);
}

void TaxonomiesDialog::Refresh()
{
    BoardManager::m_TaxonomyManager->RefreshTaxonomiesForProfile(
        m_Provider,
        [this, asked = m_Provider](bool success, const TaxonomyManager::Tree& tree) {
            if (success)
                Take(asked, tree);
            else
                DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("tagsNotReached")));
        },
        false);
}

bool TaxonomiesDialog::CanPick(const Taxonomy& tag) const
{
    const bool isOfServer = m_Provider && m_Provider->GetProviderType() == IRepositoryProvider::PROVIDER_TYPE::REST;
    return tag.depth != 0 || (isOfServer && tag.children.empty());
}

/// Shows the tree from its roots, unless another provider's is wanted by now.
void TaxonomiesDialog::Take(const Provider& provider, const TaxonomyManager::Tree& tree)
{
    if (provider != m_Provider)
        return;
    m_Tree = tree;
    m_Scope.reset();
    for (Level& level : m_Levels)
        level = {};
    if (HasScopes() && tree->scopes.size() == 1)
        OpenScope(0);
    else if (tree)
        std::ranges::copy_if(tree->m_RootElements, std::back_inserter(m_Levels[0].tags), [this](const auto& tag) {
            return (!tag->children.empty() || CanPick(*tag)) && tag->scopeId.isEmpty();
        });
    Renew();
}

void TaxonomiesDialog::OpenScope(size_t scope)
{
    m_Scope = scope;
    for (Level& level : m_Levels)
        level = {};
    std::ranges::copy_if(m_Tree->m_RootElements, std::back_inserter(m_Levels[0].tags), [&](const auto& tag) {
        return (!tag->children.empty() || CanPick(*tag)) && tag->scopeId == m_Tree->scopes[scope].scopeId;
    });
}

// ---- Columns

void TaxonomiesDialog::ItemClicked(int column, int row)
{
    const int level = column - 1;
    if (level < 0)
        OpenScope(size_t(row));
    else {
        const std::shared_ptr<Taxonomy> tag = m_Levels[level].tags.at(size_t(row));
        if (tag->children.empty())
            return Toggle(tag);
        m_Levels[level].open = tag;
        m_Levels[std::min(level + 1, LEVELS - 1)] = {tag->children, nullptr};
        if (level == 0)
            m_Levels[2] = {};
    }
    Renew();
}

void TaxonomiesDialog::TaxonomyToggled(int column, int row)
{
    Toggle(m_Levels[column - 1].tags.at(size_t(row)));
}

void TaxonomiesDialog::Toggle(const std::shared_ptr<Taxonomy>& tag)
{
    if (const auto known = WithId(activeTaxList, tag->id); known != activeTaxList.end())
        activeTaxList.erase(known);
    else
        activeTaxList.push_back(tag);
    Renew();
}

void TaxonomiesDialog::Remove(int picked)
{
    activeTaxList.erase(activeTaxList.begin() + picked);
    Renew();
}

void TaxonomiesDialog::OnDeletePressed()
{
    activeTaxList.clear();
    Renew();
}

QVariantList TaxonomiesDialog::Columns() const
{
    QVariantList columns;
    for (const TagColumn& column : m_Columns)
        columns << QVariant::fromValue(const_cast<QObject*>(static_cast<const QObject*>(&column)));
    return columns;
}

void TaxonomiesDialog::Renew()
{
    const QString name = QStringLiteral("name"), canOpen = QStringLiteral("canOpen"), isOpen = QStringLiteral("isOpen");
    QVariantList scopes;
    for (size_t i = 0; HasScopes() && i < m_Tree->scopes.size(); ++i)
        scopes << QVariantMap{{name, m_Tree->scopes[i].scopeName}, {canOpen, true}, {isOpen, m_Scope == i}};
    m_Columns[0].Show(scopes);
    for (int i = 0; i < LEVELS; ++i) {
        QVariantList rows;
        for (const std::shared_ptr<Taxonomy>& tag : m_Levels[i].tags)
            rows << QVariantMap{{name, tag->tag},
                                {canOpen, !tag->children.empty()},
                                {isOpen, tag == m_Levels[i].open},
                                {QStringLiteral("canPick"), CanPick(*tag)},
                                {QStringLiteral("isPicked"), WithId(activeTaxList, tag->id) != activeTaxList.end()}};
        m_Columns[1 + i].Show(rows);
    }
    Q_EMIT Changed();
}

QStringList TaxonomiesDialog::Picked() const
{
    QStringList names;
    for (const std::shared_ptr<Taxonomy>& tag : activeTaxList)
        names << tag->tag;
    return names;
}

Json TaxonomiesDialog::State()
{
    const auto* dialog = DialogController::Get<TaxonomiesDialog>();
    if (!dialog->IsShown())
        return {};
    Json state = {{"columns", Json::array()}, {"picked", Json::array()}};
    for (int i = dialog->HasScopes() ? 0 : 1; i <= LEVELS; ++i)
        state["columns"].push_back(JsonRecord::Write(dialog->m_Columns[i].Names()));
    for (const std::shared_ptr<Taxonomy>& tag : dialog->activeTaxList)
        state["picked"].push_back(tag->id);
    return state;
}
