namespace Ironvale.Foundation;

/// <summary>
/// Sits on an object that a <see cref="glue"/> component makes follow another one. When the follower is destroyed, this detaches
/// it.
/// </summary>
public sealed class GlueLink : Component
{
    public glue? glueRef { get; set; }

    public void ClearLink()
    {
        if (glueRef.IsAlive())
            glueRef.Remove(Object);
    }

    protected override void OnDestroyed() => ClearLink();
}
