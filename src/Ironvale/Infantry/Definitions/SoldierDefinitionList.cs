namespace Ironvale.Infantry;

/// <param name="m_SoldierDefinitionList">The definitions. Network messages and other code refer to them by their index.</param>
public sealed record SoldierDefinitionList(
    IReadOnlyList<SoldierDefinition> m_SoldierDefinitionList, IReadOnlyList<SoldierSoundsDefinition> m_SoldierSoundsDefinition);
