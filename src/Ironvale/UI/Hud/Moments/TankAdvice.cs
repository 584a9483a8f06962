using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// A short advice beside the player's tank or another thing. It is shown only while the player neither aims nor is hit, and where
/// it covers nothing that matters. An advice that was visible long enough to be read never comes again on this device.
/// </summary>
public sealed class TankAdvice : Component
{
    // The seconds for which the advice must be completely visible, so that a player can read it while fighting.
    private const float k_reading = 3;

    // An advice that was hidden for this number of seconds in all is given up, because it would come too late.
    private const float k_patience = 3;

    // Seconds after which the size of the text is known.
    private const float k_layout = 0.1f;

    private const float k_fadeSeconds = 0.25f;

    // The share of the full charge above which the player aims at something. Short presses stay below it.
    private const float k_aims = 0.4f;

    // The sides of the tank in the order in which they are tried, each as the metres from the tank to the nearest edge of the
    // advice. Above the tank there is its name. Beside smaller things, the distance is half as long.
    private static readonly Vector2[] s_sides = [new(0, -3), new(0, 4.8f), new(-4.6f, 0), new(4.6f, 0)];

    private static TankAdvice? s_shown;

    private readonly ScreenPlace m_free = new(OverBattle.Advice);
    private FacesCamera m_place = null!;
    private HealthCustom m_health = null!;
    private Shooting m_gun = null!;
    private AutoFire? m_aimer;
    private SceneObject m_beside = null!;
    private string m_key = "";
    private float m_waited;
    private float m_seen;
    private Vector2? m_side;
    private bool m_isOver;

    public Label m_Text { get; set; } = null!;

    public UiGroup m_Group { get; set; } = null!;

    /// <summary>The background of the text.</summary>
    public UiRect m_Plate { get; set; } = null!;

    private static bool IsCovered => HUDPanel.ShowsResults || HUDPanel.IsHidden || HUDPanel.IsLoading
        || WindowsManager.Instance?.abandonGamePanelActive() == true;

    private bool IsCalm => !m_health.IsDeath() && OwnMoments.Instance is { IsInPain: false }
        && m_aimer is not { seekTarget: true } && m_gun.ChargeShare < k_aims;

    /// <summary>Shows an advice, unless another one is shown.</summary>
    /// <param name="template">The template of the sign.</param>
    /// <param name="key">The name of the text.</param>
    /// <param name="tank">The player's tank.</param>
    /// <param name="beside">The thing beside which the advice appears, such as the tank.</param>
    public static void Show(Template template, string key, SceneObject tank, SceneObject beside)
    {
        if (s_shown.IsAlive())
            return;
        var advice = template.Place(tank.Position, parent: tank).Require<TankAdvice>();
        advice.m_key = key;
        advice.m_beside = beside;
        advice.m_Text.Phrase = Phrase.Of(key);
        s_shown = advice;
    }

    /// <summary>
    /// Hides an advice when the player does what it says. It never comes again, unless the player did so before reading it.
    /// </summary>
    public static void Follow(string key)
    {
        if (s_shown.Alive() is not { } shown || shown.m_key != key)
            return;
        shown.m_isOver = true;
        if (shown.m_seen > 0)
            shown.NoteRead();
    }

    protected override void OnCreated()
    {
        var tank = Object.Parent!;
        m_place = Object.Require<FacesCamera>();
        m_health = tank.Require<HealthCustom>();
        m_gun = tank.Require<Shooting>();
        m_aimer = tank.Get<AutoFire>();
        m_Group.Alpha = 0;
    }

    // The tank returns to its pool or to the battle without the advice.
    protected override void OnDisabled() => Object.Destroy();

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || !GameLoop.IsWatched)
            return;
        var isFine = !m_isOver && IsCalm && !IsCovered && m_beside.IsAlive() && m_beside.ActiveInTree && Place(camera);
        if (m_Group.Alpha <= 0)
        {
            m_waited += Clock.FrameTime;
            isFine &= m_waited > k_layout;
        }
        m_isOver |= m_seen >= k_reading || m_waited > k_patience;
        m_Group.Alpha = Numbers.MoveTowards(m_Group.Alpha, isFine && !m_isOver ? 1 : 0, Clock.FrameTime / k_fadeSeconds);
        if (m_Group.Alpha >= 1)
        {
            m_seen += Clock.FrameTime;
            if (m_seen >= k_reading)
                NoteRead();
        }
        if (m_isOver && m_Group.Alpha <= 0)
            Object.Destroy();
    }

    private void NoteRead()
    {
        if (!kvPlayerPrefs.HasRead(m_key))
            kvPlayerPrefs.NoteRead(m_key);
    }

    /// <summary>
    /// Places the advice. It stays on one side while it is visible, so that it doesn't jump. Returns false if it would cover
    /// something there.
    /// </summary>
    private bool Place(Camera camera)
    {
        if (m_Group.Alpha <= 0)
        {
            m_side = null;
            foreach (var side in s_sides)
            {
                if (m_side is null && IsFree(AreaAt(side, camera)))
                    m_side = side;
            }
        }
        if (m_side is not { } chosen)
            return false;
        var area = AreaAt(chosen, camera);
        m_place.Area = new Rect(area.Centre.X, area.Centre.Y, 0, 0);
        return IsFree(area);
    }

    private Rect AreaAt(Vector2 side, Camera camera)
    {
        var metre = Window.Height / (2 * camera.HalfHeight);
        var seen = m_Plate.ScreenArea;
        var size = new Vector2(seen.Width, seen.Height);
        var place = camera.WorldToScreen(m_beside.Position);
        if (m_beside != Object.Parent)
            side /= 2;
        var middle = new Vector2(place.X, place.Y) + side * metre + new Vector2(Math.Sign(side.X), Math.Sign(side.Y)) * size / 2;
        return new Rect(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
    }

    private bool IsFree(Rect area) =>
        area.X >= 0 && area.Y >= 0 && area.MaxX <= Window.Width && area.MaxY <= Window.Height
        && m_free.IsFree(area) && !SeenUnits.IsAnyIn(area);
}
