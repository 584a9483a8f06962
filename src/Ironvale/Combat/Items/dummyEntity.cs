using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>Lets a plain object of the scene count as one of the match's entities.</summary>
public sealed class dummyEntity : Component
{
    protected override void OnCreated() => GameManager.s_EntityGame.Add(Object);

    protected override void OnDestroyed() => GameManager.s_EntityGame.Remove(Object);
}
