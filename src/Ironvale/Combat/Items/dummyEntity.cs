using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>Adds its object to the list of all objects that units in the match can have as targets.</summary>
public sealed class dummyEntity : Component
{
    protected override void OnCreated() => GameManager.s_EntityGame.Add(Object);

    protected override void OnDestroyed() => GameManager.s_EntityGame.Remove(Object);
}
