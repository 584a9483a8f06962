using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// An advice beside the player's tank, where players look during a fight. It stays until the player has had time to read it, and
/// then never comes again on this device. If the tank is destroyed before that, the advice comes again at the next occasion.
/// </summary>
public sealed class TankAdvice : Component
{
    // The seconds for which the advice must be completely visible, so that a player can read it while fighting.
    private const float k_reading = 6;
    private const float k_fadeSeconds = 0.25f;

    // The metres around another tank or the subject that the advice should not cover.
    private const float k_room = 2.4f;

    // The least number of seconds for which the advice stays on its side of the tank, so that it doesn't jump to and fro.
    private const double k_staySeconds = 1.5;

    // The sides of the tank in the order in which they are tried, each as the metres from the tank to the nearest edge of the
    // advice. Above the tank there is its name.
    private static readonly Vector2[] s_sides = [new(0, -3.4f), new(0, 4.8f), new(-4, 0), new(4, 0)];

    private static TankAdvice? s_shown;

    private FacesCamera m_place = null!;
    private HealthCustom m_health = null!;
    private SceneObject? m_subject;
    private string m_key = "";
    private float m_read;
    private Vector2 m_side = s_sides[0];
    private double m_movedAt = double.NegativeInfinity;

    public Label m_Text { get; set; } = null!;

    public UiGroup m_Group { get; set; } = null!;

    /// <summary>The background of the text.</summary>
    public UiRect m_Plate { get; set; } = null!;

    private static bool IsCovered => HUDPanel.ShowsResults || HUDPanel.IsHidden || HUDPanel.IsLoading
        || WindowsManager.Instance?.abandonGamePanelActive() == true;

    /// <summary>Shows an advice, unless the player has read it before or another one is shown.</summary>
    /// <param name="template">The template of the sign.</param>
    /// <param name="key">The name of the text.</param>
    /// <param name="tank">The player's tank.</param>
    /// <param name="subject">What the advice is about, and so should not cover; null for nothing besides the tank.</param>
    public static void Show(Template template, string key, SceneObject tank, SceneObject? subject)
    {
        if (s_shown.IsAlive() || kvPlayerPrefs.HasRead(key))
            return;
        var advice = template.Place(tank.Position, parent: tank).Require<TankAdvice>();
        advice.m_key = key;
        advice.m_subject = subject;
        advice.m_Text.Phrase = Phrase.Of(key);
        s_shown = advice;
    }

    /// <summary>Hides an advice that the player has followed, and never shows it again.</summary>
    public static void Follow(string key)
    {
        if (!kvPlayerPrefs.HasRead(key))
            kvPlayerPrefs.NoteRead(key);
        if (s_shown.Alive() is { } shown && shown.m_key == key)
            shown.m_read = k_reading;
    }

    protected override void OnCreated()
    {
        m_place = Object.Require<FacesCamera>();
        m_health = Object.Parent!.Require<HealthCustom>();
        m_Group.Alpha = 0;
    }

    // The tank returns to its pool or to the battle without the advice.
    protected override void OnDisabled() => Object.Destroy();

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || !Canvas.AreLaidOut)
            return;
        var isFree = Place(camera);
        var isOver = m_read >= k_reading || m_health.IsDeath();
        var isShown = isFree && !isOver && !IsCovered;
        m_Group.Alpha = Numbers.MoveTowards(m_Group.Alpha, isShown ? 1 : 0, Clock.FrameTime / k_fadeSeconds);
        if (isShown && m_Group.Alpha >= 1)
        {
            m_read += Clock.FrameTime;
            if (m_read >= k_reading)
                kvPlayerPrefs.NoteRead(m_key);
        }
        if (isOver && m_Group.Alpha <= 0)
            Object.Destroy();
    }

    /// <summary>
    /// Places the advice where it covers neither the subject nor another tank, if there is such a side. Returns false if other
    /// texts of the match's display would cover the advice.
    /// </summary>
    private bool Place(Camera camera)
    {
        var seen = m_Plate.ScreenArea;
        if (Clock.HasPassed(m_movedAt, k_staySeconds) && !IsFree(AreaAt(m_side, camera, seen)))
        {
            foreach (var side in s_sides)
            {
                if (!IsFree(AreaAt(side, camera, seen)))
                    continue;
                m_side = side;
                m_movedAt = Clock.GameTime;
                break;
            }
        }
        var area = AreaAt(m_side, camera, seen);
        area = UIInfoGame.Instance?.KeepOffPlates(area) ?? area;
        m_place.Area = new Rect(area.Centre.X, area.Centre.Y, 0, 0);
        return HUDPanel.Instance?.MessageArea?.Overlaps(area) != true && !FloatingSign.IsKillIn(area);
    }

    private Rect AreaAt(Vector2 side, Camera camera, Rect seen)
    {
        var metre = Window.Height / (2 * camera.HalfHeight);
        var size = new Vector2(seen.Width, seen.Height);
        var tank = camera.WorldToScreen(Object.Parent!.Position);
        var middle = new Vector2(tank.X, tank.Y) + side * metre + new Vector2(Math.Sign(side.X), Math.Sign(side.Y)) * size / 2;
        var corner = Vector2.Clamp(middle - size / 2, default, new Vector2(Window.Width, Window.Height) - size);
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    private bool IsFree(Rect area) => UIInfoGame.Instance?.KeepOffPlates(area) is var moved && (moved ?? area) == area
        && !FadesOverTank.IsIn(area, Object.Parent!.Position, k_room)
        && !(m_subject.IsAlive() && FadesOverTank.IsIn(area, m_subject.Position, k_room))
        && !GameManager.s_Vehicles.Exists(vehicle => vehicle != Object.Parent && vehicle.ActiveInTree
            && vehicle.Get<HealthCustom>()?.IsDeath() == false && FadesOverTank.IsIn(area, vehicle.Position, k_room));
}
