namespace Ironvale.Foundation;

/// <summary>On an attached object: knows what it follows, and lets go when it is destroyed.</summary>
public sealed class GlueLink : Component
{
    [NotAuthored] public glue? glueRef { get; set; }

    public void ClearLink()
    {
        if (glueRef.IsAlive())
            glueRef.Remove(Object);
    }

    protected override void OnDestroyed() => ClearLink();
}
