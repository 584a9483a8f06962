namespace Ironvale.Match.Objectives;

/// <summary>Base of objectives with a time limit. The time runs while the objective is active.</summary>
public abstract class TimedObjective : Objective
{
    private float m_left;
    private bool m_isOver;

    /// <summary>The time limit in seconds of game time.</summary>
    public float m_Timer { get; set; } = 30;

    public bool m_MustCountDown { get; set; } = true;

    /// <summary>The keys of the objective's own texts; empty for the usual ones.</summary>
    public string m_ObjectiveDescriptionText { get; set; } = "";

    public string m_ObjectiveSummaryText { get; set; } = "";

    /// <summary>The remaining time in seconds.</summary>
    public float TimeLeft => MathF.Max(m_left, 0);

    public override string objectiveDescription => m_ObjectiveDescriptionText.Length > 0
        ? Strings.GetValue("TimedObjective.Description", Strings.GetValue(m_ObjectiveDescriptionText), m_Timer)
        : Strings.GetValue($"{GetType().Name}.Description", m_Timer);

    public override string objectiveSummary => Summarise(m_Timer);

    public override string currentSummary => Summarise(MathF.Ceiling(TimeLeft));

    /// <summary>Always true, so that the game shows the player where all targets are.</summary>
    public override bool IsAbout(SceneObject target) => true;

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        m_left = m_Timer;
        m_isOver = false;
    }

    protected abstract void OnTimeOver();

    protected override void OnCreated()
    {
        base.OnCreated();
        m_left = m_Timer;
    }

    private string Summarise(float seconds) => m_ObjectiveSummaryText.Length > 0
        ? Strings.GetValue("TimedObjective.Summary", Strings.GetValue(m_ObjectiveSummaryText), seconds)
        : Strings.GetValue($"{GetType().Name}.Summary", seconds);

    protected override void OnFrame()
    {
        // The time stops once the match is decided, so that it can't run out after that.
        if (!m_MustCountDown || m_isOver || GameManager.Instance is not { IsDecided: false })
            return;
        m_left -= Clock.FrameTime;
        if (m_left > 0)
            return;
        m_isOver = true;
        OnTimeOver();
    }
}
