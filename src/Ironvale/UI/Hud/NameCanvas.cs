using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// A player's name above the tank. If names would cover each other, one of them moves up. A name that covers the tank of another
/// player or bot fades, and a tank with the mark of a mission shows no name, because the mark is at the same place.
/// </summary>
public sealed class NameCanvas : Component
{
    // The speed with which a name moves up to make room for another one, in lines per second.
    private const float k_liftSpeed = 8;

    private const float k_faint = 0.35f;
    private const float k_fadeSeconds = 0.2f;

    // The metres around the middle of another tank that should stay visible.
    private const float k_hull = 1.8f;

    private static readonly List<NameCanvas> s_shown = [];

    // The size of the name in canvas units.
    private Vector2 m_size;
    private float m_lift;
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
    public static bool IsAnyIn(Rect area) => s_shown.Exists(name => name.Area.Overlaps(area));

    protected override void OnCreated() => m_group = Object.Require<UiGroup>();

    protected override void OnEnabled() => s_shown.Add(this);

    protected override void OnDisabled()
    {
        s_shown.Remove(this);
        m_lift = 0;
    }

    // The canvas was placed above its tank before this method is called.
    protected override void OnLateFrame()
    {
        if (Camera.Main is null || !GameLoop.IsWatched)
            return;
        m_lift = Numbers.MoveTowards(m_lift, FindFreeLift(), m_size.Y * k_liftSpeed * Clock.FrameTime);
        Position += Object.Up * (m_lift * Object.LocalScale.X);
        m_group.Alpha = Numbers.MoveTowards(
            m_group.Alpha, HasMark() ? 0 : IsOverOther() ? k_faint : 1, Clock.FrameTime / k_fadeSeconds);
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

    /// <summary>Finds the distance by which this name must move up to cover none of the names that were shown earlier.</summary>
    private float FindFreeLift()
    {
        var lift = 0f;
        for (var i = 0; i < s_shown.Count && s_shown[i] != this; i++)
        {
            var other = s_shown[i];
            var way = Vector3.Transform(Position - other.Position, Quaternion.Conjugate(Object.Rotation)) / Object.LocalScale.X;
            if (MathF.Abs(way.X) >= (m_size.X + other.m_size.X) / 2 || MathF.Abs(way.Y + lift) >= m_size.Y - 0.01f)
                continue;
            lift = m_size.Y - way.Y;
            // At the new height the name may cover one that was already checked, so the check starts again.
            i = -1;
        }
        return lift;
    }
}
