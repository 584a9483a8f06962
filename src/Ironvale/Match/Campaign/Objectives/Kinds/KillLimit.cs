namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of targets of one kind.</summary>
public abstract class KillLimit<T> : Objective where T : Npc
{
    private int m_CurrentKills;

    public int m_KillsForSuccess { get; set; } = 3;

    /// <summary>Whether one of the targets is the important one, and the description calls the others its escort.</summary>
    public bool m_IsSecondaryEnemy { get; set; }

    public override string objectiveDescription => (m_KillsForSuccess, m_IsSecondaryEnemy) switch
    {
        ( < 2, _) => Strings.GetValue("KillLimit.One", m_KillsForSuccess),
        (_, true) => Strings.GetValue("KillLimit.Escort", m_KillsForSuccess - 1),
        _ => Strings.GetValue("KillLimit.Many", m_KillsForSuccess),
    };

    public override (int Done, int Needed)? Count => (Math.Min(m_CurrentKills, m_KillsForSuccess), m_KillsForSuccess);

    public override bool IsAbout(SceneObject target) => target.Get<T>() is not null;

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        m_CurrentKills = 0;
    }

    protected override void DestroyNpc(Npc npc)
    {
        if (npc is T && ++m_CurrentKills >= m_KillsForSuccess)
            Achieved();
    }
}
