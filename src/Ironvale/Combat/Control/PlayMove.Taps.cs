using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Control;

/// <summary>Makes the gun aim and fire at a place that the player taps. A cross marks the place meanwhile.</summary>
public sealed partial class PlayMove
{
    private const int k_LayerGround = 1 << GameLayers.Ground;
    private const float k_MaxDistRain = 1000;
    private const float k_CrossLift = 0.1f;

    /// <summary>
    /// Seconds after which a pressed mouse button counts as held. The fire of a machine gun ends when a held button is released,
    /// but goes on for a while after a click.
    /// </summary>
    private const float k_Held = 0.3f;

    /// <summary>Seconds after a shot at a tapped place in which the next tap is probably another one.</summary>
    private const float k_InARow = 1;

    /// <summary>
    /// Metres between a tap and an enemy's middle: below k_OnTarget the shot aims at the enemy itself, below k_NearTarget at the
    /// tapped place near the enemy.
    /// </summary>
    private const float k_OnTarget = 1.2f;
    private const float k_NearTarget = 4;

    private static readonly Wait k_CrossDelay = Wait.Seconds(0.7);

    // The ids of fingers that touched the interface first. They are ignored until they touch the screen again.
    private readonly List<int> m_IgnoreFinq = [];
    private SceneObject? m_cross;
    private Routine? m_refCoHideCross;

    // The game time at which the mouse was pressed on the battlefield; null while no such press lasts.
    private double? m_pressedAt;
    private double m_tappedAt = double.NegativeInfinity;

    /// <summary>Whether tapping the ground makes the gun aim and fire.</summary>
    [NotAuthored] public bool enableAutoFire { get; set; }

    /// <summary>Whether the player is firing at tapped places, one shot after another.</summary>
    public bool IsTappingInARow => !Clock.HasPassed(m_tappedAt, k_InARow);

    /// <summary>Whether a part of the interface lies at a point of the screen.</summary>
    public static bool IsPointerOverUIObject(Vector2 position) =>
        TouchJoystick.Instance?.InsideControl(position) == true
        || (WindowsManager.InstanceExists && WindowsManager.IsPointerOverUIObject(position));

    /// <summary>Whether the mouse or a finger has just pressed on the battlefield.</summary>
    public static bool IsGroundTapped() =>
        (Mouse.WasPressed() && !IsPointerOverUIObject(Mouse.Position))
        || TouchScreen.Touches.Any(static touch =>
            touch.Phase == TouchPhase.Began && !IsPointerOverUIObject(touch.Position));

    /// <summary>Shows the cross on the ground at or below a place.</summary>
    public void ShowCross(Vector3 at)
    {
        if (!m_cross.IsAlive())
            m_cross = GameManager.Instance?.prefabCross?.Place();
        if (m_cross is null)
            return;
        var above = at + Vector3.UnitY * 2;
        m_cross.Position = (Probe.Ray(above, -Vector3.UnitY, 10, k_LayerGround, out var hit, triggers: false) ? hit.Point : at)
            + Vector3.UnitY * k_CrossLift;
        m_cross.Active = true;
    }

    private void ReadTaps(Shooting gun, AutoFire aimer)
    {
        ReadMouse(gun, aimer);
        foreach (var touch in TouchScreen.Touches)
        {
            if (!m_IgnoreFinq.Contains(touch.FingerId))
                AimAt(gun, aimer, touch.Position);
        }
    }

    /// <summary>
    /// A press aims at the place under the pointer. While the button is held, a gun that doesn't charge follows the pointer and
    /// goes on firing.
    /// </summary>
    private void ReadMouse(Shooting gun, AutoFire aimer)
    {
        if (Mouse.WasPressed())
        {
            m_pressedAt = IsPointerOverUIObject(Mouse.Position) ? null : Clock.GameTime;
            if (m_pressedAt is not null)
                AimAt(gun, aimer, Mouse.Position);
        }
        else if (m_pressedAt is { } begin && !gun.charges)
        {
            if (Mouse.IsHeld())
                AimAt(gun, aimer, Mouse.Position);
            else if (Clock.HasPassed(begin, k_Held))
                aimer.CancelAutoFire();
        }
        if (!Mouse.IsHeld())
            m_pressedAt = null;
    }

    /// <summary>
    /// Remembers which fingers begin on the interface. Called in every frame, because a finger can touch a stick while another
    /// one fires, or before the tank may drive.
    /// </summary>
    private void NoticeFingers()
    {
        foreach (var touch in TouchScreen.Touches)
        {
            if (touch.Phase != TouchPhase.Began)
                continue;
            m_IgnoreFinq.Remove(touch.FingerId);
            if (IsPointerOverUIObject(touch.Position))
                m_IgnoreFinq.Add(touch.FingerId);
        }
    }

    private void AimAt(Shooting gun, AutoFire aimer, Vector2 pixel)
    {
        if (Camera.Main is not { } camera)
            return;
        var ray = camera.ScreenToRay(pixel);
        if (!Probe.Ray(ray.Origin, ray.Direction, k_MaxDistRain, k_LayerGround, out var hit) || hit.Collider.Entity == Object)
            return;
        // A player who only taps is active too.
        updateLastInput(pForce: true);
        if (FindTapped(gun, ray, out var aside) is { } enemy)
            aimer.Fire(enemy, aside < k_OnTarget ? GunLaying.AimPointOf(enemy) : hit.Point);
        else
            aimer.Fire(hit.Point);
        aimer.firesWhileTurning = true;
        m_tappedAt = Clock.GameTime;
        ShowCross(hit.Point);
    }

    /// <summary>
    /// Returns the enemy nearest to the tap, if any is near enough, and the distance between the tap and the enemy's middle in
    /// metres.
    /// </summary>
    private static SceneObject? FindTapped(Shooting gun, Ray ray, out float aside)
    {
        SceneObject? nearest = null;
        aside = k_NearTarget;
        foreach (var entity in GameManager.s_EntityGame)
        {
            if (!entity.IsAlive() || !entity.ActiveInTree)
                continue;
            var distance = Vector3.Cross(ray.Direction, GunLaying.AimPointOf(entity) - ray.Origin).Length();
            if (distance >= aside || !gun.laying.IsTarget(entity))
                continue;
            nearest = entity;
            aside = distance;
        }
        return nearest;
    }

    /// <summary>Shows the cross while the gun aims, and a little longer.</summary>
    private void FollowSeeking()
    {
        if (!m_cross.IsAlive() || m_AutoFire is null)
            return;
        if (m_AutoFire.seekTarget)
        {
            m_refCoHideCross?.Stop();
            m_cross.Active = true;
        }
        else if (m_cross.Active && m_refCoHideCross is not { IsRunning: true })
        {
            m_refCoHideCross = StartRoutine(HideCrossLater());
        }
    }

    private IEnumerator<Wait?> HideCrossLater()
    {
        yield return k_CrossDelay;
        HideCross();
    }

    private void HideCross()
    {
        if (m_cross.IsAlive())
            m_cross.Active = false;
    }
}
