namespace Ironvale.Foundation;

/// <summary>Detaches its object from a <see cref="glue"/> component when the object is destroyed.</summary>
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
