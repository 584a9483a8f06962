using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Has a bot place equipment behind it now and then: any of some kinds. Always succeeds.</summary>
public sealed class LaunchArtefact : TreeTask
{
    public ArtefactType[] Kinds = [];

    /// <summary>Seconds from one to the next, at least and at most. The first comes as late.</summary>
    public Shared<float> LeastPause = 20;
    public Shared<float> LongestPause = 60;

    private double m_next;

    protected override void OnWake() => Rest();

    protected override TaskResult OnTick()
    {
        // Without room it tries again soon.
        if (Clock.GameTime >= m_next && Kinds.Length > 0
            && Object.Get<SecondaryWeapon>()?.Laucher(RandomSource.Shared.Pick(Kinds)) == true)
            Rest();
        return TaskResult.Success;
    }

    private void Rest() => m_next = Clock.GameTime + RandomSource.Shared.Between(LeastPause.Value, LongestPause.Value);
}
