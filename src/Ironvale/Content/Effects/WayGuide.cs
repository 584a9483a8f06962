using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Effects;

/// <summary>
/// Shows a level's player how to drive to the next objective, with arrows on the ground and a sound. They appear for some seconds
/// when a new stage or objective appears, when the player's tank returns after its destruction, and when the player has lost the
/// way. They disappear as soon as the player sees an objective nearby. They stay while the player has to find a ramp, such as the
/// one out of a gorge, or gets no nearer to an objective in the picture.
/// </summary>
internal sealed class WayGuide : Component
{
    private const float Seconds = 5;

    // A stage or objective that is this close to the player, in metres, needs no arrow.
    private const float Near = 12;

    // The player has lost the way when the way to the objective has become longer by this many metres, such as after a fall
    // into a gorge.
    private const float Detour = 12;

    // The player has also lost the way when a long way hasn't become shorter for this many seconds outside of fights.
    private const float Patience = 15;

    // A tank only gets over a difference in height of this many metres by a ramp.
    private const float Step = 2;

    // A way of more than this many metres is long. The message that the player has lost the way appears only if the distance
    // to every objective is greater than this, too.
    private const float Far = 30;

    // The same message appears only if the player is more than this many metres from the place where the way was shortest.
    private const float Astray = 12;

    // The message disappears early when the way has become shorter again by this many metres. Smaller changes don't
    // count, because they also happen while the player stands still, when the arrows change to another way.
    private const float Returning = 8;

    // The objective with the shortest way, the length of the shortest way to it since the arrows were last shown, and the time
    // and the player's place at which the way was that short.
    private MissionMark? goal;
    private float shortest = float.PositiveInfinity;
    private double since;
    private Vector3 from;

    private PlainSight sight = new();
    private ObjetiveArea? last;
    private bool hadGoal;
    private bool wasDestroyed;
    private float left;

    // The message that is shown with the arrows, and the length of the way when it appeared.
    private string? told;
    private float toldAt;

    /// <summary>The object of the <see cref="ArrowGo"/>, which is active during these seconds.</summary>
    public SceneObject Arrow { get; set; } = null!;

    /// <summary>The object of the <see cref="WayTrail"/>.</summary>
    public SceneObject Trail { get; set; } = null!;

    /// <summary>Places the arrows and their guide into a level.</summary>
    public static void Place(CameraControl camera)
    {
        var arrow = new SceneObject("WayArrow", active: false);
        arrow.Add(new ArrowGo
        {
            m_CameraControl = camera,
            m_AudioSource = arrow.Add(new AudioSource
            {
                Clip = MomentSounds.Onwards,
                Group = GameMixer.InGameSounds,
                IsPositional = false,
            }),
        });
        var trail = new SceneObject("WayTrail", active: false);
        trail.Add(new WayTrail());
        new SceneObject("Guide").Add(new WayGuide { Arrow = arrow, Trail = trail });
    }

    // Bakes the navigation mesh on which the ways to objectives are found. It takes a moment, so it is done before the level
    // is shown.
    protected override void OnFirstFrame() => _ = WayGround.Mesh;

    protected override void OnFrame()
    {
        // Keeps up with changes of the map one by one. Many at once would take long when the next way is needed.
        _ = WayGround.Mesh;
        if (CameraControl.ShowsOpening)
        {
            Forget();
            return;
        }
        // While the player waits for the tank's return, there is no way to show.
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance: var player })
        {
            Hide();
            Trail.Active = false;
            wasDestroyed = true;
            sight = new PlainSight();
            return;
        }
        if (HeldPlace.IsHeld)
        {
            Hide();
            Trail.Active = hadGoal = wasDestroyed = false;
            return;
        }
        left -= Clock.FrameTime;
        var sees = sight.Suffices(player.Position);
        if (left <= 0 || sees || (told is not null && MissionMark.Nearest?.Approach.Length < toldAt - Returning))
            Hide();
        Measure(player.Position);
        // When a stage begins, its targets appear a moment later. The middle of the stage may lie in quite another direction.
        var open = AssingObjetiveArea.Current;
        var hasGoal = MissionMark.s_List.Count > 0;
        if (open != last || hasGoal != hadGoal)
        {
            last = open;
            hadGoal = hasGoal;
            Hide();
            if (hasGoal && !sees && !(open is not null && Vector3.Distance(player.Position, open.Position) < Near))
                Show();
        }
        else if (hasGoal && !sees && (HasLostWay(player) || wasDestroyed))
        {
            Show();
        }
        wasDestroyed = false;
        Trail.Active = Arrow.Active || (hasGoal && !sees && NeedsWay(player.Position));
    }

    // Each attempt at the level begins with its opening. The player sees the same arrows after it as in the first attempt.
    private void Forget()
    {
        Hide();
        goal = null;
        last = null;
        hadGoal = false;
    }

    // Whether the player has to find a ramp, or hasn't found the way around something. The last corner is the objective itself,
    // which may fly.
    private bool NeedsWay(Vector3 player) => MissionMark.Nearest is { Approach.Corners: [.., var end, _] way }
        && (sight.IsStuck || way.SkipLast(1).Any(corner => MathF.Abs(corner.Y - player.Y) > Step))
        && WayGround.Mesh.IsBlocked(player, end, WayGround.Girth);

    private void Show()
    {
        left = Seconds;
        shortest = float.PositiveInfinity;
        Arrow.Active = true;
    }

    private void Hide()
    {
        Arrow.Active = false;
        if (told is not null)
            WindowsManager.TakeBack(told);
        told = null;
    }

    /// <summary>Remembers the shortest way, and when and where the player had it.</summary>
    private void Measure(Vector3 at)
    {
        var nearest = MissionMark.Nearest;
        var way = nearest?.Approach.Length ?? float.PositiveInfinity;
        // Neither a new objective nor a return after the tank's destruction means that the player has lost the way.
        if (way < shortest || float.IsInfinity(way) || nearest != goal || wasDestroyed)
        {
            goal = nearest;
            shortest = way;
            since = Clock.GameTime;
            from = at;
        }
    }

    private bool HasLostWay(SceneObject player)
    {
        if (MissionMark.Nearest is not { Approach.Length: var way } next)
            return false;
        if (way > shortest + Detour)
        {
            if (IsLeaving(player))
                Tell(way);
            return true;
        }
        return way > Far && Clock.HasPassed(since, Patience) && next.DistanceTo(player.Position) > Near
            && !IsFighting(player);
    }

    /// <summary>
    /// Whether the player has driven away from all objectives. A way that is longer only because a target has driven away
    /// doesn't count.
    /// </summary>
    private bool IsLeaving(SceneObject player)
    {
        // Coins are everywhere, also in crates that have no mark.
        if (GameManager.Instance?.rulesProcessor is SinglePlayerRulesProcessor { objectives: [CoinCollection, ..] })
            return false;
        // The player may be on the way to a repair box.
        if (player.Get<Health>() is { IsBadlyDamaged: true })
            return false;
        var at = player.Position;
        return Vector3.Distance(from, at) > Astray && !IsFighting(player)
            && MissionMark.s_List.TrueForAll(one => one.DistanceTo(at) > MathF.Max(Far, one.DistanceTo(from)));
    }

    private static bool IsFighting(SceneObject player) =>
        Ambush.PerilAt(player.Position, one => GameManager.AreEnemies(one, player)) > 0;

    private void Tell(float way)
    {
        told = Strings.GetValue("Campaign.Astray");
        toldAt = way;
        WindowsManager.TellNews(told, Seconds);
    }
}
