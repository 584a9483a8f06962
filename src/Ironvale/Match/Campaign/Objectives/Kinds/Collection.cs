namespace Ironvale.Match.Objectives;

/// <summary>The player has to reach a number of zones, such as the places where drop pods came down.</summary>
public sealed class Collection : Objective
{
    private int m_Collected;

    public int m_CollectionLimit { get; set; } = 1;

    public override string objectiveDescription =>
        Strings.GetValue(m_CollectionLimit < 2 ? "Collection.One" : "Collection.Many", m_CollectionLimit);

    public override (int Done, int Needed)? Count => (Math.Min(m_Collected, m_CollectionLimit), m_CollectionLimit);

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        m_Collected = 0;
    }

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone)
    {
        if (++m_Collected >= m_CollectionLimit)
            Achieved();
    }
}
