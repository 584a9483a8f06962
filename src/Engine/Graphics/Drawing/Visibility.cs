namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Calls <see cref="IUnseen"/> components when no camera draws their object any more.</summary>
internal static class Visibility
{
    private static readonly List<MeshRenderer> Gone = [];

    /// <summary>Called after all cameras have drawn.</summary>
    public static void Update()
    {
        foreach (var group in Scenery.Groups)
        {
            foreach (var renderer in group.Renderers)
            {
                var isSeen = renderer.SeenInFrame == Clock.Frame;
                if (renderer.IsSeen && !isSeen)
                    Gone.Add(renderer);
                renderer.IsSeen = isSeen;
            }
        }
        foreach (var renderer in Gone)
            Tell(renderer);
        Gone.Clear();
    }

    // A component may remove itself when it is called, so the loop runs from the end.
    private static void Tell(MeshRenderer renderer)
    {
        for (var i = renderer.Object.Components.Count - 1; i >= 0 && i < renderer.Object.Components.Count; i--)
        {
            if (renderer.IsAlive() && renderer.Object.Components[i] is IUnseen listener)
                Guard.Call(listener, static to => to.OnUnseen());
        }
    }
}
