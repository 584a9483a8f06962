namespace Ironvale.Tutorial;

/// <summary>
/// Fills a place in the list of steps and passes at once: other steps lead over a fixed number of places to the mine and to the
/// finder.
/// </summary>
public sealed class EmptyStep : TutorialMoveBase
{
    protected override void OnEnabled() => tutorialManager.Next();
}
