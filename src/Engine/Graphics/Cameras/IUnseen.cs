namespace Ironvale.Engine.Graphics;

/// <summary>For components that want to know when no camera sees their object any more.</summary>
public interface IUnseen
{
    /// <summary>
    /// After the first frame in which no camera drew the object's renderer, if one did in the frame before.
    /// Never called without a window.
    /// </summary>
    void OnUnseen();
}
