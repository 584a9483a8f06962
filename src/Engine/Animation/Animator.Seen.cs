using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    // How many frames a figure that no camera shows keeps a pose. Meanwhile the colliders on the bones of a walking soldier lag
    // by a few centimetres.
    private const int FramesUnseen = 8;

    private static int newcomers;

    private MeshRenderer? picture;
    private int framesToPose;
    private bool wasPosed;

    /// <summary>
    /// Whether the bones move in every frame. If false, a figure that no camera shows takes a new pose only every few frames.
    /// Changes of state, the clips' method calls and <see cref="Posed"/> aren't delayed by this.
    /// </summary>
    public bool IsAlwaysPosed { get; set; } = true;

    private bool IsToBePosed()
    {
        if (!IsAlwaysPosed && framesToPose > 0 && !IsSeen())
        {
            framesToPose--;
            return false;
        }
        // Figures that were created together are spread over different frames.
        framesToPose = wasPosed ? FramesUnseen - 1 : newcomers++ % FramesUnseen;
        wasPosed = true;
        return true;
    }

    private void PoseAtOnce()
    {
        framesToPose = 0;
        wasPosed = false;
    }

    private bool IsSeen()
    {
        if (!Window.IsOpen)
            return false;
        if (!picture.IsAlive())
            picture = Object.GetInTree<MeshRenderer>();
        return picture is { IsSeen: true };
    }
}
