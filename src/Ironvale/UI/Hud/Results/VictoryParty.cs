using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows the player's tank after a match or a level: the camera comes near, and evening falls. After a victory, a few guests celebrate
/// around the tank, and the enemies that are left surrender.
/// </summary>
public sealed class VictoryParty : Component
{
    private const float k_fromHeight = 1.5f;
    private const float k_headHeight = 2;

    /// <summary>The distance in metres towards the camera within which things can hide a guest.</summary>
    private const float k_hiddenBelow = 20;

    /// <summary>The room that a guest needs between vehicles, wrecks and walls, in metres.</summary>
    private static readonly Vector3 s_guestRoom = new(1.2f, 1.2f, 1.2f);

    /// <summary>The least distance in metres between a guest and the middle of a wreck.</summary>
    private const float k_wreckRoom = 3.2f;

    /// <summary>The distance in metres from the tank within which fallen trees and fences disappear.</summary>
    private const float k_clearReach = 6;

    /// <summary>
    /// The height in metres of the part of the battlefield that <see cref="m_Place"/> shows. The view is nearer than in a fight.
    /// </summary>
    private const float k_placeHeight = 6.6f;

    /// <summary>The seconds in which the camera turns and the evening falls.</summary>
    private const float k_turnSeconds = 1.2f;

    /// <summary>The distance in metres within which enemies show a white flag.</summary>
    private const float k_surrenderReach = 30;

    /// <summary>The size of a soldier's white flag, relative to that of a vehicle.</summary>
    private const float k_soldierFlag = 0.55f;

    /// <summary>The least distance in metres between a guest and a mine.</summary>
    private const float k_mineRoom = 1.8f;

    /// <summary>The greatest depth in metres of water in which a guest stands.</summary>
    private const float k_deepest = 0.05f;

    /// <summary>
    /// The place of the tank's light, in metres: to the left of the tank as the camera sees it, and above it. The light comes
    /// from one side, so that the other side of the tank stays dark and its shape is visible.
    /// </summary>
    private static readonly Vector3 s_lightPlace = new(-6, 2.5f, 0);

    /// <summary>
    /// A factor for the brightness of the tank's light. The darker the map's own light is, the brighter is this one.
    /// </summary>
    private const float k_lightShare = 4;

    // Factors for the map's light in the evening. The sun gets stronger and the sky weaker, so that the sides of all things
    // differ more in brightness.
    private static readonly Color s_eveningSun = new(1.3f, 1.15f, 1);
    private static readonly Color s_eveningSky = new(0.85f, 0.82f, 0.8f);

    // The places of the confetti at the end of the campaign, in metres to the right of the tank.
    private static readonly float[] s_finaleConfetti = [-4.3f, 0, 4.3f];

    private readonly List<SceneObject> m_all = [];

    // The fallen things around the tank, which would look as if they stuck in it.
    private readonly List<MeshRenderer> m_cleared = [];

    private CameraControl? m_rig;
    private SceneObject? m_middle;
    private Quaternion m_usualView;
    private Color m_sun;
    private Color m_sky;
    private Vector3 m_sunDirection;
    private float m_turn;
    private float m_turned;

    /// <summary>The place of the tank on the screen.</summary>
    public UiRect m_Place { get; set; } = null!;

    /// <summary>The templates of the guests.</summary>
    public Template[] m_Guests { get; set; } = [];

    /// <summary>
    /// Places for guests around the tank, as seen on the screen: to the right and towards the viewer, in metres. The first free
    /// ones are used.
    /// </summary>
    public Vector2[] m_Places { get; set; } = [];

    /// <summary>Returns the places of all wrecks.</summary>
    public Func<IEnumerable<Vector3>> m_Wrecks { get; set; } = static () => [];

    /// <summary>
    /// Keeps all wrecks from sinking, or lets them sink again. After a defeat, the player's own wreck is all that there is to see.
    /// </summary>
    public Action<bool> m_KeepWrecks { get; set; } = static _ => { };

    /// <summary>The flag of enemies that surrender.</summary>
    public Template m_WhiteFlag { get; set; } = null!;

    /// <summary>The light that shines on the tank.</summary>
    public Template m_Spotlight { get; set; } = null!;

    public Template m_Confetti { get; set; } = null!;

    /// <param name="isWon">Whether the match or the level was won.</param>
    /// <param name="isFinale">Whether this is the end of the campaign, for which confetti falls everywhere.</param>
    public void Begin(bool isWon, bool isFinale)
    {
        if (GameManager.Instance?.m_CameraControl is not { mainCamera: { } camera } rig
            || GameManager.OwnTank is not { m_Instance: { ActiveInTree: true } tank } own || (isWon && !own.IsAlive))
            return;
        m_rig = rig;
        var place = m_Place.ScreenArea;
        var metres = k_placeHeight / place.Height;
        var screen = new Vector2(Window.Width, Window.Height);
        var corner = -place.Centre * metres;
        m_usualView = rig.Rotation;
        m_turn = PartyView.Find(
            tank, m_usualView, m_Wrecks(), new Rect(corner.X, corner.Y, place.MaxX * metres, screen.Y * metres));
        m_turned = 0;
        var view = Rotations.FromEuler(0, m_turn, 0) * m_usualView;
        var right = Vector3.Transform(Vector3.UnitX, view);
        var up = Vector3.Transform(Vector3.UnitY, view);
        var ahead = Vector3.Normalize(up with { Y = 0 });
        // The camera looks at the position of its rig, the object that carries it. A tank that stands higher than the rig appears
        // higher in the picture.
        var away = (screen / 2 - place.Centre) * metres + new Vector2(0, (tank.Position.Y - rig.Position.Y) * up.Y);
        var middle = (tank.Position + right * away.X + ahead * (away.Y / Vector3.Dot(ahead, up))) with { Y = rig.Position.Y };
        m_all.Add(m_middle = new SceneObject("Middle of the view") { Position = middle });
        rig.StillSize = screen.Y / 2 * metres;
        rig.Object.Get<UIAccelerometerCam>()?.Enabled = false;
        (m_sun, m_sky, m_sunDirection) = (camera.Lighting.Sun, camera.Lighting.Sky, camera.Lighting.SunDirection);
        camera.ShowsOutlines = false;
        camera.LayerMask &= ~(1 << GameLayers.Signs);
        m_KeepWrecks(true);
        var forward = Vector3.Transform(Vector3.UnitZ, view);
        ClearFallenThings(tank.Position);
        KeepView();
        if (!isWon)
            return;
        var facing = Rotations.Look(ahead);
        var light = m_Spotlight.Place(tank.Position + Vector3.Transform(s_lightPlace, facing));
        // Much light would bleach the ground of a bright land.
        light.Require<PointLight>().Intensity = k_lightShare * Math.Clamp(1.45f - m_sun.G - m_sky.G, 0.2f, 0.45f);
        m_all.Add(light);
        foreach (var aside in isFinale ? s_finaleConfetti : [0])
            m_all.Add(m_Confetti.Place(tank.Position + right * aside, facing));
        TakeSurrenders(tank, facing);
        var guests = 0;
        for (var i = 0; i < m_Places.Length && guests < m_Guests.Length; i++)
        {
            if (Invite(m_Guests[guests], tank.Position, right * m_Places[i].X - ahead * m_Places[i].Y, -forward))
                guests++;
        }
    }

    public void End()
    {
        if (m_all.Count == 0)
            return;
        m_KeepWrecks(false);
        CameraControl.s_Story.Clear();
        foreach (var one in m_all)
            one.Alive()?.Destroy();
        m_all.Clear();
        foreach (var thing in m_cleared)
            thing.Alive()?.Enabled = true;
        m_cleared.Clear();
        if (!m_rig.IsAlive())
            return;
        ShowEvening(0);
        m_rig.StillSize = null;
        m_rig.Object.Get<UIAccelerometerCam>()?.Enabled = true;
        m_rig.mainCamera!.ShowsOutlines = true;
        m_rig.mainCamera.LayerMask |= 1 << GameLayers.Signs;
    }

    protected override void OnFrame()
    {
        if (m_all.Count == 0 || !m_rig.IsAlive())
            return;
        KeepView();
        if (m_turned == 1)
            return;
        m_turned = MathF.Min(1, m_turned + Clock.FrameTime / k_turnSeconds);
        ShowEvening(m_turned * m_turned * (3 - 2 * m_turned));
    }

    protected override void OnDisabled() => End();

    private void ClearFallenThings(Vector3 tank)
    {
        foreach (var thing in Scenes.FindAll<ImpactedEfect>())
        {
            if (!thing.IsUntouched && Vector3.Distance(thing.Position, tank) < k_clearReach
                && thing.Object.Get<MeshRenderer>() is { Enabled: true } look)
                m_cleared.Add(look);
        }
        m_cleared.ForEach(static look => look.Enabled = false);
    }

    /// <summary>Keeps the camera at its place, even if other code lets it show the killer of a destroyed player.</summary>
    private void KeepView()
    {
        if (CameraControl.s_Story is [var only] && only == m_middle)
            return;
        CameraControl.s_Story.Clear();
        CameraControl.s_Story.Add(m_middle!);
    }

    /// <summary>Turns the camera and changes the light, from those of the battle (0) to those of the result (1).</summary>
    private void ShowEvening(float share)
    {
        var turned = Rotations.FromEuler(0, m_turn * share, 0);
        m_rig!.Rotation = turned * m_usualView;
        var light = m_rig.mainCamera!.Lighting;
        // The sun turns with the camera, because each map's light is chosen for the usual view.
        light.SunDirection = Vector3.Transform(m_sunDirection, turned);
        light.Sun = Color.Lerp(m_sun, m_sun * s_eveningSun, share);
        light.Sky = Color.Lerp(m_sky, m_sky * s_eveningSky, share);
    }

    /// <summary>
    /// Puts a white flag on enemies that are near, and makes all enemy soldiers drop their weapons. Soldiers at mounted guns get
    /// no flag and keep their weapons.
    /// </summary>
    private void TakeSurrenders(SceneObject tank, Quaternion facing)
    {
        foreach (var soldier in Scenes.FindAll<Soldier>())
        {
            if (soldier.inAttachedWeapon || soldier.Object.Get<IHealth>()?.IsDeath() != false
                || !GameManager.AreOpponents(tank, soldier.Object))
                continue;
            if (GameManager.Instance is { isServer: true })
                soldier.Surrender();
            if (Vector3.Distance(tank.Position, soldier.Position) >= k_surrenderReach)
                continue;
            // The flag is made for vehicles, and its pole begins above the ground. So a soldier's flag is smaller and lower.
            var place = soldier.Position + Vector3.Transform(new Vector3(0.5f, -k_soldierFlag, 0), facing);
            var flag = m_WhiteFlag.Place(place, facing, soldier.Object);
            flag.LocalScale = new Vector3(k_soldierFlag);
            m_all.Add(flag);
        }
        foreach (var enemy in GameManager.s_Vehicles)
        {
            if (enemy.ActiveInTree && enemy.Get<IHealth>()?.IsDeath() == false && GameManager.AreOpponents(tank, enemy)
                && Vector3.Distance(tank.Position, enemy.Position) < k_surrenderReach)
                m_all.Add(m_WhiteFlag.Place(enemy.Position, facing, enemy));
        }
    }

    /// <summary>
    /// Places a guest who looks at the viewer and a little at the tank, if there is room on dry, level ground and nothing hides
    /// the guest.
    /// </summary>
    private bool Invite(Template guest, Vector3 tank, Vector3 way, Vector3 toViewer)
    {
        var above = tank + way + Vector3.UnitY * k_fromHeight;
        if (Probe.IsBlocked(tank + Vector3.UnitY * k_headHeight, above, GameLayers.Scenery)
            || !Probe.Ray(above, -Vector3.UnitY, 2 * k_fromHeight, 1 << GameLayers.Ground, out var ground, triggers: false)
            || Shallows.DepthAt(ground.Point) > k_deepest
            || m_Wrecks().Any(wreck => Vector3.Distance(wreck, ground.Point) < k_wreckRoom)
            || MineActivation.s_List.Exists(mine => Vector3.Distance(mine.Position, ground.Point) < k_mineRoom)
            || !Probe.IsFree(ground.Point + Vector3.UnitY * k_headHeight / 2, s_guestRoom, Quaternion.Identity, Probe.UsualLayers)
            || Probe.IsBlocked(above, above + toViewer * k_hiddenBelow, Probe.UsualLayers))
            return false;
        var look = 2 * Vector3.Normalize(toViewer with { Y = 0 }) - Vector3.Normalize(way);
        var figure = guest.Place(ground.Point, Rotations.FromEuler(0, float.RadiansToDegrees(MathF.Atan2(look.X, look.Z)), 0));
        m_all.Add(figure);
        return true;
    }
}
