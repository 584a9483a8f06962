using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>Follows the players of this device from above and zooms so that all that matters to them is seen.</summary>
public partial class CameraControl : Component
{
    /// <summary>The camera of the match: the one on the scene's rig.</summary>
    public Camera? mainCamera { get; private set; }

    /// <summary>Metres from a living player beyond which others are not kept in the picture.</summary>
    public float maxDistanceTargets => throw new NotImplementedException();

    /// <summary>Jumps to where it would glide.</summary>
    public void SetStartPositionAndSize() => throw new NotImplementedException();

    public void DisableCamera(bool pDisable) => throw new NotImplementedException();
}
