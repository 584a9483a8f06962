namespace Ironvale.Infantry;

/// <param name="m_SoldierDefinitionList">The definitions. Network messages and other code refer to them by their index.</param>
/// <param name="m_SoldierSoundsDefinition">The voices.</param>
public sealed record SoldierDefinitionList(
    IReadOnlyList<SoldierDefinition> m_SoldierDefinitionList, IReadOnlyList<SoldierSoundsDefinition> m_SoldierSoundsDefinition);
