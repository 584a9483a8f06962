namespace Ironvale.Engine.Graphics;

/// <summary>Implemented by components that are told when no camera draws their object any more.</summary>
public interface IUnseen
{
    /// <summary>
    /// Called after the first frame in which no camera drew the object's renderer. Never called without a window.
    /// </summary>
    void OnUnseen();
}
