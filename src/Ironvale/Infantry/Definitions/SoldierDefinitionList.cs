namespace Ironvale.Infantry;

/// <param name="m_SoldierDefinitionList">
/// The definitions. Other machines and the lists of models name them by their index.
/// </param>
/// <param name="m_SoldierSoundsDefinition">The voices.</param>
public sealed record SoldierDefinitionList(
    IReadOnlyList<SoldierDefinition> m_SoldierDefinitionList, IReadOnlyList<SoldierSoundsDefinition> m_SoldierSoundsDefinition);
