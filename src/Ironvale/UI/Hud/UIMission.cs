using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows during a level of the campaign the present task with its progress, and the stars. Only stars that the player has for
/// certain are golden; the others are open or lost. Tasks whose star was won in an earlier play count again.
/// </summary>
public sealed class UIMission : Component
{
    private const double k_interval = 0.1;
    private const float k_pulseScale = 1.25f;
    private const float k_pulseSeconds = 0.15f;

    // The least distance to the plate at the left, in canvas units.
    private const float k_gap = 10;

    // The player is warned when a target that tries to get away has less than k_nearlyGone metres left to drive. This warning
    // and the message about a missing star are each shown for k_warningSeconds seconds.
    private const float k_nearlyGone = 35;
    private const float k_warningSeconds = 5;

    private double m_lastRefresh;
    private bool m_isWarned;
    private bool m_isLastStage;

    public UiRect m_Plate { get; set; } = null!;

    /// <summary>The plate with the player's points, at the left of the mission's plate.</summary>
    public UiRect m_Neighbour { get; set; } = null!;

    /// <summary>The goal of the whole level.</summary>
    public Label m_Goal { get; set; } = null!;

    /// <summary>
    /// The task of the present stage, one of the parts of the level that follow each other; hidden if the stage has none.
    /// </summary>
    public Label m_Task { get; set; } = null!;

    /// <summary>The progress of the stage's task.</summary>
    public Label m_Progress { get; set; } = null!;

    /// <summary>The progress of the level's goal, which is shown if the stage has no task.</summary>
    public Label m_GoalProgress { get; set; } = null!;

    /// <summary>After how many metres the next target gets away.</summary>
    public Label m_WayLeft { get; set; } = null!;

    public ObjectiveUI[] m_Stars { get; set; } = [];

    public FoldingPlate m_Folding { get; set; } = null!;

    /// <summary>The present task in the folded plate: that of the stage, or the goal of the level.</summary>
    public Label m_BriefTask { get; set; } = null!;

    public Label m_BriefProgress { get; set; } = null!;

    public Label m_BriefWayLeft { get; set; } = null!;

    /// <summary>The stars in the folded plate. Beside each undecided one is only its time or count.</summary>
    public ObjectiveUI[] m_Marks { get; set; } = [];

    /// <summary>The picture of a star that the player already had or has just won.</summary>
    public Texture m_WonStar { get; set; } = null!;

    /// <summary>The picture of a star that the player can still win, or keep until the end of the level.</summary>
    public Texture m_OpenStar { get; set; } = null!;

    /// <summary>The picture of a star that can't be won any more in this play of the level.</summary>
    public Texture m_LostStar { get; set; } = null!;

    /// <summary>The picture of a star that the player already had, but whose task has failed in this play.</summary>
    public Texture m_KeptStar { get; set; } = null!;

    /// <summary>Keeps the plate in the middle, or on narrow screens at a distance from its neighbour.</summary>
    protected override void OnLateFrame()
    {
        var start = m_Neighbour.OffsetMax.X + k_gap;
        var half = (m_Plate.Object.Parent!.Require<UiRect>().Width - m_Plate.Width) / 2;
        m_Plate.AnchoredPosition = m_Plate.AnchoredPosition with { X = MathF.Max(0, start - half) };
    }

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

    /// <summary>Shows the goal of the level, and below it the task of the present stage if it has one.</summary>
    private void Show(Objective[] objectives)
    {
        m_Goal.Text = GameSettings.Instance?.map?.goal ?? "";
        var stage = GameManager.Instance?.Object.Get<AssingObjetiveArea>()?.objetiveAreas
            .Find(static area => area.Object.ActiveInTree && area.Task.Length > 0);
        m_Task.Object.Parent!.Active = stage is not null;
        var task = stage is null ? "" : Strings.GetValue(stage.Task);
        if (m_Task.Text != task)
            m_Folding.Unfold();
        m_Task.Text = task;
        m_BriefTask.Text = stage is null ? m_Goal.Text : task;
        ShowProgress(m_Progress, stage?.objectives[0]);
        ShowProgress(m_GoalProgress, stage is null ? objectives[0] : null);
        ShowProgress(m_BriefProgress, stage is null ? objectives[0] : stage.objectives[0]);
        ShowWayLeft(objectives[0]);
        TellOfStar(objectives);
        for (var i = 0; i < m_Stars.Length; i++)
        {
            m_Stars[i].Object.Active = m_Marks[i].Object.Active = i + 1 < objectives.Length;
            if (i + 1 >= objectives.Length)
                continue;
            var star = objectives[i + 1];
            var isOwned = star.lockState == LockState.PreviouslyUnlocked;
            // What is forbidden counts as met until it happens.
            var isLost = star is { Forbids: true, IsMet: false };
            if (isLost && !isOwned && m_Stars[i].m_AchievedImage!.Texture == m_OpenStar)
                WindowsManager.TellNews(star.LossText, k_warningSeconds);
            var isDone = star is { Forbids: false, IsMet: true };
            var picture = isOwned
                ? isLost ? m_KeptStar : m_WonStar
                : isLost ? m_LostStar : isDone ? m_WonStar : m_OpenStar;
            if (m_Stars[i].m_AchievedImage!.Texture != picture)
                m_Folding.Unfold();
            m_Stars[i].m_AchievedImage!.Texture = m_Marks[i].m_AchievedImage!.Texture = picture;
            m_Stars[i].m_SummaryText!.Text = star.currentSummary;
            m_Stars[i].m_SummaryText!.Color = isLost ? Theme.FaintText : Theme.Text;
            var note = m_Marks[i].m_SummaryText!;
            note.Text = isLost || isDone ? ""
                : star is TimedObjective timed ? $"{MathF.Ceiling(timed.TimeLeft)}s"
                : star.Count is var (done, needed) ? $"{done} / {needed}"
                : "";
            note.Object.Active = note.Text.Length > 0;
        }
    }

    /// <summary>
    /// When the last stage begins, tells how many enemies a star needs if some are missing, because reaching the goal ends the
    /// level.
    /// </summary>
    private void TellOfStar(Objective[] objectives)
    {
        var wasLast = m_isLastStage;
        m_isLastStage = GameManager.Instance?.Object.Get<AssingObjetiveArea>()?.objetiveAreas is [_, .., var last]
            && last.Object.ActiveInTree;
        if (!m_isLastStage || wasLast)
            return;
        var text = objectives[0] is GetToLocation ? "Campaign.StarLeftOutside" : "Campaign.StarLeft";
        foreach (var star in objectives.Skip(1))
        {
            if (star is { lockState: LockState.Locked, Count: var (done, needed) } && done < needed)
                WindowsManager.TellNews(Strings.GetValue(text, needed), k_warningSeconds);
        }
    }

    private void ShowWayLeft(Objective goal)
    {
        var left = goal is Chase or ChaseAndDestroy ? MissionMark.s_List.Min(static mark => mark.WayLeft) : null;
        m_WayLeft.Object.Active = m_BriefWayLeft.Object.Active = left is not null;
        var isNear = left < k_nearlyGone;
        if (isNear && !m_isWarned)
            WindowsManager.TellNews(Strings.GetValue("Campaign.NearlyGone"), k_warningSeconds);
        m_isWarned = isNear;
        if (left is not { } metres)
            return;
        // Steps of five metres are easier to read than a number that always changes.
        m_WayLeft.Text = m_BriefWayLeft.Text = Strings.GetValue("Campaign.WayLeft", MathF.Ceiling(metres / 5) * 5);
        m_WayLeft.Color = m_BriefWayLeft.Color = isNear ? Theme.Bad : Theme.Accent;
    }

    private static void ShowProgress(Label label, Objective? objective)
    {
        var progress = objective switch
        {
            TimedObjective timed => TimeSpan.FromSeconds(MathF.Ceiling(timed.TimeLeft)).ToString(@"m\:ss"),
            { Count: { Needed: > 1 } count } => $"{count.Done} / {count.Needed}",
            _ => "",
        };
        label.Object.Active = progress.Length > 0;
        if (progress == label.Text)
            return;
        label.Text = progress;
        if (objective is not TimedObjective)
            Tween.Of(label)
                .Scale(label.Object, k_pulseScale, k_pulseSeconds)
                .Scale(label.Object, 1, k_pulseSeconds)
                .Play();
    }
}
