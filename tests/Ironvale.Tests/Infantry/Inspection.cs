/*
 * Watches soldiers during a battle and collects what looks wrong as lines of text. Look sorts the
 * soldiers into pooled, dead and living, and passes each to the matching check, which notes faults
 * or adds to the counters. Rest times are carried from look to look, so how finely movement is
 * seen depends on how often Look is called.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Tests.Infantry;

/// <summary>Checks all soldiers whenever <see cref="Look"/> is called, and notes faults such as standing in a wall.</summary>
internal sealed class Inspection
{
    private const float LongestRest = 45;

    /// <summary>
    /// Where and how a living soldier stood when he was last seen to have moved more than 0.3
    /// metres or turned more than 5 degrees, and since when. Small steps add up, as he is compared
    /// with this place and not with the last look.
    /// </summary>
    private readonly Dictionary<Soldier, (Vector3 Place, Quaternion Turn, double Since)> resting = [];
    private readonly List<Collider> near = [];

    public List<string> Faults { get; } = [];

    /// <summary>
    /// Counts dead soldiers per look, not deaths: one body seen in three looks adds 3. Falls works
    /// in the same way.
    /// </summary>
    public int Deaths { get; private set; }

    public int Falls { get; private set; }

    public int MostAtOnce { get; private set; }

    public void Look()
    {
        var alive = 0;
        foreach (var soldier in Soldier.s_Soldiers)
        {
            if (!soldier.Object.ActiveInTree)
            {
                resting.Remove(soldier);
                LookInPool(soldier);
                continue;
            }
            alive++;
            if (soldier.health.IsDeath())
                LookAtDead(soldier);
            else
                LookAtLiving(soldier);
        }
        MostAtOnce = Math.Max(MostAtOnce, alive);
    }

    private void LookAtLiving(Soldier soldier)
    {
        var place = soldier.Position;
        // The checks below expect a man on his feet, so a fallen one is only counted, and his rest
        // starts anew.
        if (soldier.ragdollManager.state != RagdollManager.RagdollState.animated)
        {
            Falls++;
            resting.Remove(soldier);
            return;
        }
        // The ray starts 1 metre above his position and is 3 long, so ground up to 2 metres below
        // him counts.
        if (!Probe.Ray(place + Vector3.UnitY, -Vector3.UnitY, 3, 1 << GameLayers.Ground | 1 << GameLayers.Environment, out _))
            Note(soldier, "has no ground below him");
        Probe.Overlap(place + Vector3.UnitY * 1.2f, 0.1f, 1 << GameLayers.Environment, near, triggers: false);
        if (near.Count > 0)
            Note(soldier, $"stands in {near[0].Name}");
        if (!NavigationMesh.Current.FindNearest(place, 1, out _))
            Note(soldier, "is where nobody can walk");

        // A soldier at a gun stand stays there and turns the gun instead of himself.
        if (soldier.inAttachedWeapon || !resting.TryGetValue(soldier, out var rest) || Vector3.Distance(rest.Place, place) > 0.3f
            || Rotations.Angle(rest.Turn, soldier.Rotation) > 5)
            resting[soldier] = (place, soldier.Rotation, Clock.GameTime);
        else if (Clock.HasPassed(rest.Since, LongestRest))
            Note(soldier, $"has frozen: his tree is {soldier.behaviorTree.Status}, he carries {soldier.Weapon}");
    }

    private void LookAtDead(Soldier soldier)
    {
        Deaths++;
        if (soldier.inAttachedWeapon)
            Note(soldier, "is dead, but keeps his gun");
        if (soldier.behaviorTree.Status != TreeStatus.Inactive)
            Note(soldier, "is dead, but thinks");
    }

    /// <summary>
    /// Pooled soldiers are used again, so whatever is left from one life would show up in the next.
    /// </summary>
    private void LookInPool(Soldier soldier)
    {
        if (soldier.inAttachedWeapon || soldier.group != 0 || soldier.Weapon != Weapon.none || soldier.render is not null
            || soldier.behaviorTree.Instance is not null || soldier.ragdollManager.state != RagdollManager.RagdollState.animated)
            Note(soldier, "went into the pool unwashed");
    }

    private void Note(Soldier soldier, string what) =>
        Faults.Add($"{Clock.GameTime:0}: {soldier.soldierDefinition.id} at {soldier.Position:0.0} {what}.");
}
