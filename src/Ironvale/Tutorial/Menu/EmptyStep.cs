namespace Ironvale.Tutorial;

/// <summary>
/// A step of the menu tutorial that ends immediately. It only fills a place in the list of steps, because other steps skip a
/// fixed number of them.
/// </summary>
public sealed class EmptyStep : TutorialMoveBase
{
    protected override void OnEnabled() => tutorialManager.Next();
}
