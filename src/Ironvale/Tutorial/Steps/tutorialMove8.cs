using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Match;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to fetch ammunition.</summary>
public sealed class tutorialMove8 : TutorialMoveBase
{
    private const float k_distance = 10;

    // The seconds until the tank's health is reduced. A tank that the mine of the previous lesson has destroyed is back by then.
    private const double k_delay = 0.5;
    // The share of its full health to which the tank is reduced.
    private const float k_health = 0.5f;

    // The distance in which a free place for the box is searched, and the room that it needs, in metres.
    private const float k_reach = 15;
    private const float k_room = 1.5f;

    // A tree that stands nearer to the viewer than the box, by up to about twice this number of metres, would hide it with its
    // crown.
    private const float k_crown = 2.5f;

    // The places that are tried around the wanted one: the number of rings, the metres between them, and the places on each.
    private const int k_rings = 5;
    private const float k_ringWidth = 2;
    private const int k_directions = 8;

    private UsingItemBase? m_box;
    private SceneObject? m_mark;

    /// <summary>The mark above the box.</summary>
    public Template m_Arrow { get; set; } = null!;

    public Template m_PeakupAmmoBox { get; set; } = null!;

    /// <summary>
    /// Finds a place for the box: between the two tanks if their distance is suitable, otherwise a little way from the player
    /// towards the middle of the map.
    /// </summary>
    public static Vector3 PlaceFor(Vector3 own, Vector3? enemy, float mostDistance)
    {
        if (enemy is { } other && Vector3.Distance(own, other) is > k_distance and var away && away <= mostDistance)
            return (own + other) / 2;
        return own + Vector3.Normalize(own.LengthSquared() > 1 ? -own : Vector3.UnitZ) * k_distance;
    }

    protected override void OnEnabled()
    {
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_delay), ShowDamage));
        var place = PlaceFor(
            Own!.m_Instance.Position, Enemy?.m_Instance.Position, GameManager.Instance!.m_CameraControl!.maxDistanceTargets);
        place = FindOpenPlace(place);
        var box = Pool.Require(GameConsts.PoolName).Take(m_PeakupAmmoBox, place, Quaternion.Identity);
        m_box = box.Require<UsingItemBase>();
        m_box.onUsingItem += OnUsingItem;
        NetServer.Spawn(box);
        m_mark = m_Arrow.Place(place);
    }

    protected override void OnDisabled()
    {
        if (m_box.IsAlive())
            m_box.onUsingItem -= OnUsingItem;
        m_box = null;
        if (m_mark.IsAlive())
            m_mark.Destroy();
    }

    /// <summary>
    /// Returns the nearest place that vehicles can reach, where no other object stands beside the box or hides it from the
    /// player. If there is none, returns the nearest place that vehicles can reach.
    /// </summary>
    private static Vector3 FindOpenPlace(Vector3 wanted)
    {
        var nearest = wanted;
        for (var i = 0; i <= k_rings * k_directions; i++)
        {
            // The wanted place itself, and then the places on larger and larger rings around it.
            var ring = (i + k_directions - 1) / k_directions;
            var way = Vector3.Transform(Vector3.UnitZ * (ring * k_ringWidth), Rotations.FromEuler(0, i * 360f / k_directions, 0));
            if (!NavigationMesh.Current.FindNearest(wanted + way, k_reach, out var free, k_room))
                continue;
            if (i == 0)
                nearest = free;
            if (IsOpen(free))
                return free;
        }
        return nearest;
    }

    private static bool IsOpen(Vector3 place)
    {
        var middle = place + Vector3.UnitY * k_room;
        if (!IsFree(middle, 2 * k_room))
            return false;
        return Camera.Main is not { } camera
            || (IsFree(middle - Vectors.AlongGround(camera.Object.Forward) * k_crown, 2 * k_crown)
                && !Probe.Sphere(
                    middle, k_room / 2, -camera.Object.Forward, k_reach, GameLayers.Obstacles, out _, triggers: false));

        static bool IsFree(Vector3 at, float width) =>
            Probe.IsFree(at, new Vector3(width, k_room, width), Quaternion.Identity, GameLayers.Obstacles);
    }

    /// <summary>
    /// Makes sure that the tank is damaged, so that the player sees what the mine of the previous lesson does and that the box
    /// repairs it. The mine destroys light tanks, which come back undamaged.
    /// </summary>
    private static void ShowDamage()
    {
        if (Own is { IsAlive: true, m_Health: { } health })
            health.currentHealth = MathF.Min(health.currentHealth, health.startingHealth * k_health);
    }

    private void OnUsingItem(uint user) => tutorialManager.Next();
}
