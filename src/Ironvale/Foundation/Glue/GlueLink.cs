namespace Ironvale.Foundation;

/// <summary>Sits on an object that follows a <see cref="glue"/>, and detaches it there when the object is destroyed.</summary>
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
