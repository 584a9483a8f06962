using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Combat.Control;

/// <summary>
/// Chooses the units that the camera shows. Units usually gain and lose their influence on the view over some seconds, so that
/// the camera doesn't jump when they appear or die.
/// </summary>
public partial class CameraControl
{
    private const float k_SecondsToCome = 1.5f;
    private const float k_SecondsToGo = 3;

    /// <summary>
    /// The share of the screen's height in which the units of <see cref="s_Story"/>, such as a wreck and the vehicle that
    /// destroyed it, are shown. Displays at the top and the panel for destroyed players at the bottom may cover the rest.
    /// </summary>
    private const float k_StoryShare = 0.6f;

    /// <summary>
    /// Metres from a living player beyond which the player's own guns and drones aren't shown. They fight by themselves, and the
    /// enemies that the player fights need the room.
    /// </summary>
    private const float k_OwnDistance = 20;

    private readonly List<Framed> m_Framed = [];
    private bool m_isStory;

    private void FindFramed()
    {
        var wasStory = m_isStory;
        m_isStory = s_Story.Exists(static one => one.IsAlive() && one.ActiveInTree);
        if (m_isStory || wasStory)
            m_Framed.Clear();
        if (m_isStory)
        {
            FrameStory();
            return;
        }
        // When no unit was shown before, such as when a destroyed player gets a new vehicle, new units have their full influence
        // immediately.
        var isNew = m_Framed.Count == 0;
        foreach (var one in m_Framed)
            one.IsWanted = false;
        foreach (var one in m_FocusOnlyLocalPlayer ? s_LocalPlayes : s_Targets)
        {
            if (IsShown(one) && (s_LocalPlayes.Contains(one) || IsNearPlayer(one.Object)))
                Want(one.Object, isNew).IsPlayer = s_LocalPlayes.Contains(one);
        }
        if (!m_Framed.Exists(static one => one.IsWanted))
            m_Framed.Clear();
        foreach (var one in m_Framed)
        {
            one.Share = one.IsWanted
                ? MathF.Min(1, one.Share + Clock.PhysicsStep / k_SecondsToCome)
                : one.Share - Clock.PhysicsStep / k_SecondsToGo;
        }
        m_Framed.RemoveAll(static one => one.Share <= 0);
    }

    private Framed Want(SceneObject who, bool atOnce)
    {
        var framed = Find(who);
        if (framed is null)
        {
            framed = new Framed(who) { Share = atOnce ? 1 : 0 };
            m_Framed.Add(framed);
        }
        framed.IsWanted = true;
        framed.Place = who.Position;
        return framed;
    }

    private Framed? Find(SceneObject who)
    {
        foreach (var one in m_Framed)
        {
            if (one.Who == who)
                return one;
        }
        return null;
    }

    private void FrameStory()
    {
        foreach (var one in s_Story)
        {
            if (!one.IsAlive() || !one.ActiveInTree)
                continue;
            Want(one, atOnce: true);
            // A unit that is too far from the earlier ones for the largest view is left out.
            if (m_Framed.Count > 1 && SizeAround(Middle()) > m_Largest)
                m_Framed.RemoveAt(m_Framed.Count - 1);
        }
    }

    private static bool IsShown(IHealth one) => one.IsAlive() && !one.IsDeath() && one.Object.ActiveInTree;

    private bool IsNearPlayer(SceneObject who)
    {
        var owner = who.Get<IOwner>()?.owner;
        foreach (var player in s_LocalPlayes)
        {
            if (player.IsAlive() && !player.IsDeath() && Vector3.Distance(player.Object.Position, who.Position)
                <= (player.Object == owner ? MathF.Min(k_OwnDistance, maxDistanceTargets) : maxDistanceTargets))
                return true;
        }
        return false;
    }

    /// <summary>Returns the middle of all shown units, or only of the players of this device.</summary>
    private Vector3 Middle(bool ofPlayers = false)
    {
        var sum = Vector3.Zero;
        var shares = 0f;
        foreach (var one in m_Framed)
        {
            if (ofPlayers && !one.IsPlayer)
                continue;
            sum += one.Place * one.Share;
            shares += one.Share;
        }
        return (sum / shares) with { Y = Position.Y };
    }

    /// <summary>Returns half the height that a view around a place needs to show all units.</summary>
    private float SizeAround(Vector3 middle)
    {
        var centre = Object.ToLocal(middle);
        var size = 0f;
        var share = m_isStory ? k_StoryShare : 1;
        foreach (var one in m_Framed)
        {
            var away = Vector3.Abs(Object.ToLocal(one.Place) - centre) * one.Share;
            size = MathF.Max(size, MathF.Max(away.Y / share, away.X / mainCamera!.Aspect));
        }
        return size + m_ScreenEdgeBuffer;
    }

    private sealed class Framed(SceneObject who)
    {
        public SceneObject Who { get; } = who;

        /// <summary>The unit's last position while it belonged to the view.</summary>
        public Vector3 Place { get; set; }

        /// <summary>The unit's influence on the view, from 0 to 1.</summary>
        public float Share { get; set; }

        public bool IsWanted { get; set; }

        /// <summary>Whether it is the vehicle of a player of this device, or one that this player watches.</summary>
        public bool IsPlayer { get; set; }
    }
}
