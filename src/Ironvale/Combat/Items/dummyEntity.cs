using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>Adds its object to the match's list of targets.</summary>
public sealed class dummyEntity : Component
{
    protected override void OnCreated() => GameManager.s_EntityGame.Add(Object);

    protected override void OnDestroyed() => GameManager.s_EntityGame.Remove(Object);
}
