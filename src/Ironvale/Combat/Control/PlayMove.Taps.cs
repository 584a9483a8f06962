using System.Diagnostics.CodeAnalysis;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Control;

/// <summary>Makes the gun aim and fire at a place that the player taps. A cross marks the place meanwhile.</summary>
public sealed partial class PlayMove
{
    private const int k_LayerGround = 1 << GameLayers.Ground;
    private const float k_MaxDistRain = 1000;
    private const float k_CrossLift = 0.1f;

    /// <summary>Metres from the middle of an aircraft to the cross above its rotor.</summary>
    private const float k_AboveRotor = 2.4f;

    /// <summary>
    /// Seconds after which a press counts as held. The fire of a machine gun ends when a held press ends, but goes on for a while
    /// after a tap.
    /// </summary>
    private const float k_Held = 0.3f;

    /// <summary>
    /// A tap at most this many seconds before the player may fire still counts, such as at the start of a round. It never has to
    /// wait for a gun that loads.
    /// </summary>
    private const float k_Patience = 0.3f;

    // The mouse is treated like a finger with this id.
    private const int k_Mouse = -1;

    /// <summary>
    /// Seconds after a tap, and the distance from it as a share of the screen's height, within which another tap is probably
    /// meant for the same enemy.
    /// </summary>
    private const float k_InARow = 0.5f;
    private const float k_SameEnemy = 1 / 6f;

    /// <summary>
    /// A tap less than k_NearTarget metres from an enemy's middle means the enemy, but on a button only one less than k_OnTarget
    /// metres from it. Drones are so small that a tap more than k_OnDrone metres beside one is rather meant for the ground.
    /// </summary>
    private const float k_NearTarget = 4;
    private const float k_OnTarget = 2.5f;
    private const float k_OnDrone = 1.2f;

    /// <summary>A tap may always mean an enemy at most this many inches away, because the finger hides what is there.</summary>
    private const float k_Finger = 0.3f;

    /// <summary>
    /// Players tap where they saw an enemy up to this many seconds ago. Since then, the enemy and the picture may have moved.
    /// </summary>
    private const float k_Lag = 0.5f;

    private static readonly Wait k_CrossDelay = Wait.Seconds(0.7);

    // The presses that aim the gun. A press that began on the interface isn't one of them, wherever it moves, unless
    // IsShotThroughButton is true for it.
    private readonly List<Press> m_Presses = [];
    private SceneObject? m_cross;
    private Routine? m_refCoHideCross;

    // The enemy at whom the player's latest tap aims.
    private SceneObject? m_tappedEnemy;

    // The time and the pixel of the last tap on the ground, even if the gun couldn't fire there.
    private double m_tappedAt = double.NegativeInfinity;
    private Vector2 m_tapped;

    /// <summary>Whether tapping the ground makes the gun aim and fire.</summary>
    public bool enableAutoFire { get; set; }

    /// <summary>
    /// Whether the player has just tapped the ground near a pixel, so that a tap there is probably meant to fire too.
    /// </summary>
    public bool IsFiringAt(Vector2 pixel) =>
        !Clock.HasPassed(m_tappedAt, k_InARow) && Vector2.Distance(m_tapped, pixel) < k_SameEnemy * Window.Height;

    /// <summary>
    /// Whether the latest press was on a button that becomes transparent over enemies, and on an enemy behind it. Such a press
    /// makes the gun aim at the enemy, and does nothing else.
    /// </summary>
    public bool IsShotThroughButton { get; private set; }

    /// <summary>Whether a part of the interface lies at a point of the screen.</summary>
    public static bool IsPointerOverUIObject(Vector2 position) =>
        TouchJoystick.Instance?.InsideControl(position) == true
        || (WindowsManager.InstanceExists && WindowsManager.IsPointerOverUIObject(position));

    /// <summary>Shows the cross on the ground at or below a place.</summary>
    public void ShowCross(Vector3 at)
    {
        if (!m_cross.IsAlive())
            m_cross = GameManager.Instance?.prefabCross?.Place();
        if (m_cross is null)
            return;
        m_cross.SetPose(CrossAt(at), Quaternion.Identity);
        Frame(false);
        m_cross.Active = true;
        m_refCoHideCross?.Stop();
    }

    /// <summary>Shows the mark's frame, which is its child, or else its cross.</summary>
    private void Frame(bool shown)
    {
        m_cross!.Require<MeshRenderer>().Enabled = !shown;
        m_cross.Children[0].Active = shown;
    }

    private static Vector3 CrossAt(Vector3 at) => Vector3.UnitY * k_CrossLift
        + (Probe.Ray(at + Vector3.UnitY * 2, -Vector3.UnitY, 10, k_LayerGround, out var hit, triggers: false) ? hit.Point : at);

    /// <summary>
    /// Aims at each pressed place. While a press is held, the gun follows it and fires again as soon as it is ready.
    /// </summary>
    private void ReadTaps(Shooting gun, AutoFire aimer)
    {
        for (var i = m_Presses.Count - 1; i >= 0; i--)
        {
            var press = m_Presses[i];
            if (press.IsHeld || (!press.HasAimed && !Clock.HasPassed(press.EndedAt, k_Patience)))
            {
                press.HasFired |= press.HasAimed && !aimer.seekTarget;
                press.HasAimed |= AimAt(gun, aimer, press);
                continue;
            }
            m_Presses.RemoveAt(i);
            // A gun that charges finishes the shot that it has begun. If it only loads, the press gets no second shot.
            if (gun.charges ? press.HasFired && gun.fired : press.EndedAt - press.BeganAt > k_Held)
                aimer.CancelAutoFire();
        }
    }

    /// <summary>
    /// Follows the presses of the mouse and the fingers. Called in every frame, also while the tank can't be driven, because the
    /// place where a press begins decides whether it counts.
    /// </summary>
    private void NoticePresses()
    {
        Notice(k_Mouse, Mouse.WasPressed(), Mouse.IsHeld(), Mouse.Position);
        foreach (var touch in TouchScreen.Touches)
            Notice(touch.FingerId, touch.Phase == TouchPhase.Began, !touch.IsOver, touch.Position);
    }

    private void Notice(int id, bool begins, bool isHeld, Vector2 place)
    {
        var press = m_Presses.Find(one => one.Id == id);
        if (begins)
        {
            if (press is not null)
                m_Presses.Remove(press);
            // This press only ends the opening.
            if (CameraControl.ShowsOpening)
                return;
            // Under a finger, buttons are transparent only while the sticks of the touch screen are in use.
            IsShotThroughButton = (id == k_Mouse || TouchControl.AreEnabled) && FadesOverTank.IsAt(place) && IsEnemyUnder(place);
            if (!IsShotThroughButton && IsPointerOverUIObject(place))
                return;
            m_Presses.Add(press = new Press(id));
        }
        if (press is not { IsHeld: true })
            return;
        // The picture may slide during a click, but the player means what was under the pointer when it began.
        if (begins || press.Pixel != place || Clock.HasPassed(press.BeganAt, k_Held))
            press.Sight = Camera.Main is { } camera ? Sight.Through(camera, place, isFinger: id != k_Mouse) : null;
        if (press.Pixel != place)
            press.Enemy = null;
        press.Pixel = place;
        press.IsHeld = isHeld;
        press.EndedAt = Clock.GameTime;
    }

    /// <summary>Whether an enemy is seen at a pixel, so that a press there makes the gun aim at that enemy.</summary>
    private bool IsEnemyUnder(Vector2 pixel) =>
        enableAutoFire && m_TankShooting is { } gun && Camera.Main is { } camera
        && FindTapped(gun, Sight.Through(camera, pixel, isFinger: false), k_OnTarget) is not null;

    /// <summary>Aims at what was pressed. Returns false if the gun can't reach it.</summary>
    private bool AimAt(Shooting gun, AutoFire aimer, Press press)
    {
        if (press.Sight is not { Line: var ray } sight
            || !Probe.Ray(ray.Origin, ray.Direction, k_MaxDistRain, k_LayerGround, out var hit) || hit.Collider.Entity == Object)
            return false;
        // A tap counts as input, so that the player isn't regarded as absent.
        updateLastInput(pForce: true);
        var barrel = FindBarrel(ray);
        if (barrel is not null)
            press.Enemy = null;
        else if (!IsInReach(gun, press.Enemy))
            press.Enemy = FindTapped(gun, sight);
        m_tappedEnemy = press.Enemy;
        var place = m_tappedEnemy is not null ? gun.PlaceToHit(m_tappedEnemy)
            : barrel is not null ? GunLaying.AimPointOf(barrel)
            : hit.Point;
        aimer.isTapped = true;
        var fires = m_tappedEnemy is not null ? aimer.Fire(m_tappedEnemy, place) : aimer.Fire(place);
        m_tappedAt = Clock.GameTime;
        m_tapped = press.Pixel;
        ShowCross(place);
        FollowTapped();
        if (gun.IsBeyondReach(aimer.target))
            WindowsManager.TellNews(Strings.GetValue("Geral.OutOfReach"), k_TellWhyNot);
        return fires;
    }

    /// <summary>Returns the barrel, or other thing that explodes when it is hit, on which the player has tapped.</summary>
    private static SceneObject? FindBarrel(Ray ray) =>
        Probe.Ray(ray.Origin, ray.Direction, k_MaxDistRain, GameLayers.Obstacles, out var hit, triggers: false)
            ? hit.Collider.Object.Get<Explosion>()?.Object
            : null;

    private static bool IsInReach(Shooting gun, [NotNullWhen(true)] SceneObject? enemy) =>
        enemy.IsAlive() && gun.laying.IsTarget(enemy) && !gun.IsBeyondReach(GunLaying.AimPointOf(enemy));

    /// <summary>
    /// Returns the enemy that the player means by a tap: the one that is seen nearest to it, now or a moment ago, if that is near
    /// enough.
    /// </summary>
    private static SceneObject? FindTapped(Shooting gun, Sight sight, float within = k_NearTarget)
    {
        SceneObject? nearest = null;
        var ray = sight.Line;
        var least = MathF.Max(within, sight.Finger);
        foreach (var entity in GameManager.s_EntityGame)
        {
            if (!entity.IsAlive() || !entity.ActiveInTree)
                continue;
            var away = Vector3.Cross(ray.Direction, GunLaying.AimPointOf(entity) - ray.Origin);
            var drift = Vector3.Cross(ray.Direction, (entity.Get<ISpeed>()?.currentSpeed ?? default) * k_Lag - sight.Slid);
            var late = Math.Clamp(Vector3.Dot(away, drift) / MathF.Max(drift.LengthSquared(), 0.001f), 0, 1);
            var aside = (away - drift * late).Length();
            if (aside >= least || (aside > MathF.Max(k_OnDrone, sight.Finger) && entity.Get<Heli>() is { m_HeliType: HeliType.Drone })
                || !gun.laying.IsTarget(entity))
                continue;
            nearest = entity;
            least = aside;
        }
        return nearest;
    }

    /// <summary>
    /// Removes the cross and the message that something stops the shots, which is no use to a player whose tank is destroyed.
    /// </summary>
    private void EndAiming()
    {
        HideCross();
        if (IsLocalPlayer)
            m_StoppedShots?.Forget();
    }

    /// <summary>
    /// Keeps the gun aimed at where a tapped enemy will be when the shot arrives, and the cross on the enemy. That of an aircraft
    /// is above its rotor, because the player can't judge how high it flies.
    /// </summary>
    private void FollowTapped()
    {
        if (!m_tappedEnemy.IsAlive() || m_TankShooting is not { } gun)
            return;
        if (m_AutoFire is { seekTarget: true, isTapped: true } aimer)
            aimer.Correct(gun.PlaceToHit(m_tappedEnemy));
        if (m_cross is not { Active: true })
            return;
        m_cross.Position = m_tappedEnemy.Get<Heli>() is null
            ? CrossAt(m_tappedEnemy.Position)
            : GunLaying.AimPointOf(m_tappedEnemy) + Vector3.UnitY * k_AboveRotor;
        // A vehicle would hide the cross.
        if (m_tappedEnemy.Get<LandVehicle>() is null)
            return;
        m_cross.SetPose(m_tappedEnemy.Position, m_tappedEnemy.Rotation * Rotations.FromEuler(0, 45, 0));
        Frame(true);
    }

    /// <summary>
    /// Shows the cross while the gun aims, and a little longer. Tells the player if something keeps the gun from turning.
    /// </summary>
    private void FollowSeeking()
    {
        if (!m_cross.IsAlive() || m_AutoFire is null)
            return;
        if (m_AutoFire.seekTarget)
        {
            m_refCoHideCross?.Stop();
            m_cross.Active = true;
            if (m_AutoFire.IsStuck)
                WindowsManager.TellNews(Strings.GetValue("Geral.CantAim"), k_TellWhyNot);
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

    /// <summary>What a player may mean who presses a pixel.</summary>
    /// <param name="Line">The line from the camera through the battlefield on which all of it lies.</param>
    /// <param name="Slid">The way by which the picture has moved over the battlefield in the last k_Lag seconds.</param>
    /// <param name="Finger">The metres around the line that a finger hides; 0 for the mouse.</param>
    private readonly record struct Sight(Ray Line, Vector3 Slid, float Finger)
    {
        public static Sight Through(Camera camera, Vector2 pixel, bool isFinger)
        {
            var line = camera.SeenToRay(pixel);
            var metres = isFinger ? k_Finger * Window.DotsPerInch * 2 * camera.HalfHeight / Window.Height : 0;
            return new Sight(line, line.Origin - camera.SeenToRay(pixel, k_Lag).Origin, metres);
        }
    }

    /// <summary>A press of the mouse or of a finger.</summary>
    private sealed class Press(int id)
    {
        /// <summary>The finger's id, or that of the mouse.</summary>
        public int Id => id;

        public double BeganAt { get; } = Clock.GameTime;

        /// <summary>The last moment at which it was held.</summary>
        public double EndedAt { get; set; }

        /// <summary>The last place of the pointer.</summary>
        public Vector2 Pixel { get; set; }

        public Sight? Sight { get; set; }

        /// <summary>
        /// The enemy whom the player means: the one under the pointer when it last moved, even if the enemy has gone on since
        /// then.
        /// </summary>
        public SceneObject? Enemy { get; set; }

        public bool IsHeld { get; set; } = true;

        /// <summary>Whether the gun has aimed at its place.</summary>
        public bool HasAimed { get; set; }

        /// <summary>Whether the gun has finished a shot since then.</summary>
        public bool HasFired { get; set; }
    }
}
