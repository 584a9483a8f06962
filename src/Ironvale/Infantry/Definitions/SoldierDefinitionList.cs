namespace Ironvale.Infantry;

/// <param name="m_SoldierDefinitionList">Their places are the numbers by which the rules and other machines name them.</param>
/// <param name="m_SoldierSoundsDefinition">The voices.</param>
public sealed record SoldierDefinitionList(
    IReadOnlyList<SoldierDefinition> m_SoldierDefinitionList, IReadOnlyList<SoldierSoundsDefinition> m_SoldierSoundsDefinition);
