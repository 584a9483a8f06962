namespace Ironvale.Tutorial;

/// <summary>
/// A step that ends immediately. It keeps the number of steps unchanged, because other code skips a fixed number of them.
/// </summary>
public sealed class EmptyStep : TutorialMoveBase
{
    protected override void OnEnabled() => tutorialManager.Next();
}
