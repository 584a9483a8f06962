using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// A player's name above the tank. Of two names that would cover each other, only the one nearer to this device's player is shown.
/// A name that covers the tank of another player or bot fades, and a tank with the mark of a mission shows no name, because the
/// mark is at the same place. Neither does one whose name would lie behind a part of the display, such as the score. After the
/// player's destruction, only the killer's name is shown (<see cref="KillerPlate"/>).
/// </summary>
public sealed class NameCanvas : Component
{
    private const float k_faint = 0.35f;
    private const float k_fadeSeconds = 0.2f;

    // The metres around the middle of another tank that should stay visible.
    private const float k_hull = 1.8f;

    private static readonly List<NameCanvas> s_shown = [];

    // The size of the name in canvas units.
    private Vector2 m_size;
    private float m_away;
    private bool m_isShown;
    private UiGroup m_group = null!;

    static NameCanvas() => GameLoop.Resetting += s_shown.Clear;

    public Label m_NameText { get; set; } = null!;

    private Rect Area
    {
        get
        {
            var room = m_NameText.Rect.ScreenArea;
            var size = m_size * room.Height / m_NameText.Rect.Height;
            return new Rect(room.Centre.X - size.X / 2, room.Centre.Y - size.Y / 2, size.X, size.Y);
        }
    }

    /// <summary>Shows a name. Formatting tags in it have no effect, because players choose their names themselves.</summary>
    public void Show(string name, Color colour)
    {
        m_NameText.Tags = false;
        m_NameText.Text = name;
        m_NameText.Color = colour.ForText();
        m_size = m_NameText.Measure();
    }

    /// <summary>Whether any name is shown in an area of the screen.</summary>
    public static bool IsAnyIn(Rect area) => s_shown.Exists(name => name.m_isShown && name.Area.Overlaps(area));

    protected override void OnCreated() => m_group = Object.Require<UiGroup>();

    protected override void OnEnabled() => s_shown.Add(this);

    protected override void OnDisabled() => s_shown.Remove(this);

    // The canvas was placed above its tank before this method is called.
    protected override void OnLateFrame()
    {
        if (Camera.Main is null || !GameLoop.IsWatched)
            return;
        m_away = GameManager.OwnTank is { } own ? Vector3.Distance(Position, own.m_Instance.Position) : 0;
        m_isShown = CameraControl.s_Story.Count == 0 && !HasMark() && !IsBehindPlate() && !IsOverNearerName();
        m_group.Alpha = Numbers.MoveTowards(
            m_group.Alpha, !m_isShown ? 0 : IsOverOther() ? k_faint : 1, Clock.FrameTime / k_fadeSeconds);
    }

    // The text of a plate stays readable over a battle, so neither it nor the name could be read.
    private bool IsBehindPlate()
    {
        var area = Area;
        return UIInfoGame.Instance is { } display && display.KeepOffPlates(area) != area;
    }

    private bool IsOverNearerName()
    {
        var area = Area;
        // Of names at the same distance, the one that was added first counts as nearer.
        var isLater = false;
        foreach (var other in s_shown)
        {
            if (other == this)
                isLater = true;
            else if (other.m_isShown && (other.m_away < m_away || (!isLater && other.m_away == m_away)) && other.Area.Overlaps(area))
                return true;
        }
        return false;
    }

    private bool HasMark()
    {
        foreach (var mark in MissionMark.s_List)
        {
            if (mark.Target?.Object == Object.Parent)
                return true;
        }
        return false;
    }

    private bool IsOverOther()
    {
        var area = Area;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { IsAlive: true, m_Instance.ActiveInTree: true } && tank.m_Instance != Object.Parent
                && FadesOverTank.IsIn(area, tank.m_Instance.Position, k_hull))
                return true;
        }
        return false;
    }
}
