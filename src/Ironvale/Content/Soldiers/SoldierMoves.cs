/*
 * Builds one animation graph for each of six gaits, and a soldier's look picks one of them for its
 * animator. All come from Make, so they share their layers, states and parameter names and differ
 * only in the clips of the gait and in the bone where the arm layers begin. Make opens the layers
 * one after another, and each Add method fills the layer opened just before its call. The
 * conditions read parameters such as "Speed_f" or "WeaponType_int" from the animator, and one
 * parameter can drive several layers at once, as "Shoot_b" does when a grenade is thrown.
 */
using Ironvale.Content.Soldiers.Moves;
using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers;

/// <summary>
/// The animation graphs of soldiers, in nine layers. The soldiers' code controls them through the names and numbers used here.
/// </summary>
public static class SoldierMoves
{
    /// <summary>
    /// Each graph is made once, when the class is first used. The conditions get the animator as an
    /// argument, so soldiers can share a graph.
    /// </summary>
    public static readonly AnimationGraph Soldier = Make(Gait.Soldier);
    public static readonly AnimationGraph ShieldBearer = Make(Gait.ShieldBearer);
    public static readonly AnimationGraph Carrier = Make(Gait.Carrier);
    public static readonly AnimationGraph FlagBearer = Make(Gait.FlagBearer);
    public static readonly AnimationGraph Reveller = Make(Gait.Reveller);
    public static readonly AnimationGraph Zombie = Make(Gait.Zombie);

    private static AnimationGraph Make(Gait gait)
    {
        // A soldier whose left hand carries something holds the weapon and hits with the right hand alone.
        var arms = gait.HasBusyHand ? SoldierBones.RightArm : SoldierBones.Spine;
        // At a "Speed_f" of 0.68 the blend is halfway between walking (0.36) and running (1). The
        // way back from the throw has no condition, so clearing "Shoot_b" early doesn't cut it
        // short.
        var graph = new AnimationGraph(gait.Name)
            .Layer("Movement")
                .Blend("Idle", "Speed_f", (0, gait.Stand), (0.36f, gait.Walk), (1, gait.Run))
                .State("GrenadeThrow", Holding.Throw)
                .Change("Idle", "GrenadeThrow", static a => a.Is("Shoot_b") && IsThrown(a.Whole("WeaponType_int")))
                .Change("GrenadeThrow", "Idle", after: 1, fade: 0.2f)
            .Layer("Head")
                .Lean(
                    "Head",
                    ("Head_Horizontal_f", SoldierBones.Head, new(0, 45, 0)),
                    ("Head_Vertical_f", SoldierBones.Head, new(-40, 0, 0)));
        AddIdling(graph.Layer("Idles"));
        // No change leads to the two states of standing up, so they have to be entered by name.
        // They return to "Alive" by themselves.
        graph.Layer("Jumping")
                .State("Idle")
            .Layer("Death")
                .State("Alive")
                .State("stand_up_from_back_3", Rising.FromBack)
                .State("standing_up_from_belly_2", Rising.FromBelly)
                .Change("stand_up_from_back_3", "Alive", after: 1)
                .Change("standing_up_from_belly_2", "Alive", after: 1)
            .Layer("Crouch")
                .State("NotCrouched")
                .State("Crouched", Rising.Kneel)
                .Change("NotCrouched", "Crouched", static a => a.Is("Crouch_b"), fade: 0.25f)
                .Change("Crouched", "NotCrouched", static a => !a.Is("Crouch_b"), fade: 0.25f);
        AddWeapons(graph.Layer("Weapons", arms));
        // The head turns against the spine, so the face keeps its direction while the trunk turns
        // sideways. A "Body_Horizontal_f" of 0.9 turns the spine by exactly Holding.Sideways.
        // Vertically the head takes back 30 of the 40 degrees.
        graph.Layer("Body")
            .Lean(
                "Blend Tree",
                ("Body_Horizontal_f", SoldierBones.Spine, new(0, Holding.Sideways / 0.9f, 0)),
                ("Body_Horizontal_f", SoldierBones.Head, new(0, -Holding.Sideways / 0.9f, 0)),
                ("Body_Vertical_f", SoldierBones.Spine, new(40, 0, 0)),
                ("Body_Vertical_f", SoldierBones.Head, new(-30, 0, 0)));
        AddFighting(graph.Layer("Attack", arms));
        return graph;
    }

    /// <summary>Adds the movements that a soldier makes on the spot. Walking ends them.</summary>
    private static void AddIdling(AnimationGraph graph)
    {
        // No change leads back to "Idle". After the first movement the layer rests in "NotIdle",
        // which is why both states need a change to each movement.
        graph.State("Idle").State("NotIdle").State("StandUp", Idling.StandUp);
        foreach (var (_, idle, clip) in Idling.All)
            graph.State(idle, clip);
        foreach (var (type, idle, _) in Idling.All)
        {
            graph.Change("Idle", idle, a => a.Whole("Animation_int") == type && !IsWalking(a), fade: 0.3f);
            graph.Change("NotIdle", idle, a => a.Whole("Animation_int") == type && !IsWalking(a), fade: 0.3f);
            // The movement of type 9 ends through "StandUp", even when walking interrupts it. The
            // others go straight to "NotIdle", from where the next one can start.
            graph.Change(
                idle, type == 9 ? "StandUp" : "NotIdle", a => a.Whole("Animation_int") != type || IsWalking(a), fade: 0.25f);
        }
        graph.Change("StandUp", "NotIdle", after: 1, fade: 0.1f);
    }

    /// <summary>Adds the ways to hold weapons. A change from one weapon to another passes through "NoWeapon".</summary>
    private static void AddWeapons(AnimationGraph graph)
    {
        // A weapon type that no hold has leaves the arms in this state, without a clip.
        graph.State("NoWeapon");
        foreach (var hold in Holding.All)
        {
            var type = hold.Type;
            graph.State(hold.Name, hold.Still);
            // "Shoot_b" ends the hold here and starts "GrenadeThrow" in "Movement", so the arms
            // are free for the throw. The hold returns once "Shoot_b" is cleared.
            if (IsThrown(type))
            {
                // A throw moves the whole body, so its state is in the layer "Movement".
                graph.Change("NoWeapon", hold.Name, a => a.Whole("WeaponType_int") == type && !a.Is("Shoot_b"), fade: 0.2f)
                    .Change(hold.Name, "NoWeapon", a => a.Whole("WeaponType_int") != type || a.Is("Shoot_b"), fade: 0.1f);
                continue;
            }
            var shot = $"{hold.Name}_Shot";
            // A new weapon type ends the shot even while "Shoot_b" is set, because only the hold
            // itself has a change to "NoWeapon".
            graph.State(shot, hold.Shot)
                .Change("NoWeapon", hold.Name, a => a.Whole("WeaponType_int") == type, fade: 0.2f)
                .Change(hold.Name, "NoWeapon", a => a.Whole("WeaponType_int") != type, fade: 0.25f)
                .Change(hold.Name, shot, static a => a.Is("Shoot_b"), fade: 0.1f)
                .Change(shot, hold.Name, a => !a.Is("Shoot_b") || a.Whole("WeaponType_int") != type, fade: 0.1f);
        }
        // Needs a hold named "RPG" in Holding.All. A change of weapon during loading waits until
        // "Reload_b" is cleared.
        graph.State("RPG_Reload", Holding.LoadRocket)
            .Change("RPG", "RPG_Reload", static a => a.Is("Reload_b"), fade: 0.1f)
            .Change("RPG_Reload", "RPG", static a => !a.Is("Reload_b"), fade: 0.15f);
    }

    private static void AddFighting(AnimationGraph graph)
    {
        graph.State("Idle");
        for (var i = 0; i < Fighting.All.Count; i++)
        {
            // Attacks count from 1, so an "Attack_int" of 0 means none and 1 plays
            // Fighting.All[0]. The conditions capture this copy, since they would all see the last
            // value of i.
            var attack = i + 1;
            graph.State($"Attack_{attack}", Fighting.All[i])
                .Change("Idle", $"Attack_{attack}", a => a.Whole("Attack_int") == attack, fade: 0.1f)
                .Change($"Attack_{attack}", "Idle", a => a.Whole("Attack_int") != attack, fade: 0.15f);
        }
    }

    private static bool IsThrown(int weaponType) => weaponType is 10 or 13;

    /// <summary>
    /// The limit is below the 0.36 of a full walk, so idle movements end as the soldier sets off.
    /// </summary>
    private static bool IsWalking(Animator animator) => animator.Number("Speed_f") > 0.15f;
}
