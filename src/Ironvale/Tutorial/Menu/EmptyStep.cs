namespace Ironvale.Tutorial;

/// <summary>
/// A step that ends at once. It keeps the number of steps unchanged, because other steps skip a fixed number of them to reach
/// those about the mine and the enemy finder.
/// </summary>
public sealed class EmptyStep : TutorialMoveBase
{
    protected override void OnEnabled() => tutorialManager.Next();
}
