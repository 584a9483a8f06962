using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Makes the unit place a random piece of equipment from time to time. Always succeeds.</summary>
public sealed class LaunchArtefact : TreeTask
{
    public ArtefactType[] Kinds = [];

    /// <summary>The limits of the random pause in seconds, after each piece and before the first one.</summary>
    public Shared<float> LeastPause = 20;
    public Shared<float> LongestPause = 60;

    private double m_next;

    protected override void OnWake() => Rest();

    protected override TaskResult OnTick()
    {
        // If there is no room for the piece, the next tick tries again.
        if (Clock.GameTime >= m_next && Kinds.Length > 0
            && Object.Get<SecondaryWeapon>()?.Laucher(RandomSource.Shared.Pick(Kinds)) == true)
            Rest();
        return TaskResult.Success;
    }

    private void Rest() => m_next = Clock.GameTime + RandomSource.Shared.Between(LeastPause.Value, LongestPause.Value);
}
