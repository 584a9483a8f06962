using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;

namespace Ironvale.UI.Hud;

/// <summary>
/// Tells in a level of the campaign what is to be done now and how far it has come, and which stars are still within reach.
/// </summary>
public sealed class UIMission : Component
{
    private const double k_interval = 0.1;
    private const float k_pulseScale = 1.35f;
    private const float k_pulseSeconds = 0.15f;

    private static readonly Color k_lost = Color.White.WithAlpha(0.25f);

    private double m_lastRefresh;
    private string m_progress = "";

    public UiRect m_Plate { get; set; } = null!;

    /// <summary>What the whole level is about, above what is to be done now.</summary>
    public Label m_Goal { get; set; } = null!;

    public Label m_Task { get; set; } = null!;

    public Label m_Progress { get; set; } = null!;

    public ObjectiveUI[] m_Stars { get; set; } = [];

    protected override void OnDisabled() => m_Plate.Object.Active = false;

    protected override void OnFrame()
    {
        var rules = GameManager.Instance is { state: GameState.Preround or GameState.Playing } match
            ? match.rulesProcessor as SinglePlayerRulesProcessor
            : null;
        var isShown = rules is { MatchOver: false, objectives.Length: > 0 };
        if (isShown && m_Plate.Object.Active && !Clock.HasPassed(m_lastRefresh, k_interval))
            return;
        m_lastRefresh = Clock.GameTime;
        m_Plate.Object.Active = isShown;
        if (isShown)
            Show(rules!.objectives);
    }

    /// <summary>
    /// What the current stage of the level asks for, if it can be counted and the level's own objective doesn't count the same.
    /// Before a boss comes, a single enemy counts too.
    /// </summary>
    private static Objective? FindTask(Objective primary) =>
        GameManager.Instance?.Object.Get<AssingObjetiveArea>()?.objetiveAreas
            .Find(static area => area.Object.ActiveInTree)?.objectives
            .Find(task => (task.Count is { Needed: > 1 } && (primary.Count is not { Needed: > 1 } || task.GetType() != primary.GetType()))
                || (task.Count is not null && primary is KillBos && task is not KillBos));

    private void Show(Objective[] objectives)
    {
        var task = FindTask(objectives[0]);
        var goal = GameSettings.Instance?.map?.goal ?? "";
        m_Goal.Object.Active = task is not null;
        m_Goal.Text = goal;
        m_Task.Text = task?.objectiveDescription ?? goal;
        ShowProgress(task ?? objectives[0]);
        for (var i = 0; i < m_Stars.Length; i++)
        {
            m_Stars[i].Object.Active = i + 1 < objectives.Length;
            if (i + 1 >= objectives.Length)
                continue;
            var star = objectives[i + 1];
            m_Stars[i].m_SummaryText!.Text = star.currentSummary;
            m_Stars[i].m_AchievedImage!.Color = star.lockState == LockState.Locked ? k_lost : Color.White;
        }
    }

    private void ShowProgress(Objective objective)
    {
        var progress = objective switch
        {
            TimedObjective timed => TimeSpan.FromSeconds(MathF.Ceiling(timed.TimeLeft)).ToString(@"m\:ss"),
            { Count: { Needed: > 1 } count } => $"{count.Done} / {count.Needed}",
            _ => "",
        };
        m_Progress.Object.Active = progress.Length > 0;
        if (progress == m_progress)
            return;
        m_progress = m_Progress.Text = progress;
        if (objective is not TimedObjective)
            Tween.Of(m_Progress)
                .Scale(m_Progress.Object, k_pulseScale, k_pulseSeconds)
                .Scale(m_Progress.Object, 1, k_pulseSeconds)
                .Play();
    }
}
