namespace Ironvale.Tutorial;

/// <summary>A step that ends at once. Don't remove it: other steps skip a fixed number of steps.</summary>
public sealed class EmptyStep : TutorialMoveBase
{
    protected override void OnEnabled() => tutorialManager.Next();
}
