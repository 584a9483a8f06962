using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    // Often enough for the colliders on the bones of somebody who walks: they lag by a few centimetres.
    private const int FramesUnseen = 8;

    private static int newcomers;

    private MeshRenderer? picture;
    private int framesToPose;
    private bool wasPosed;

    /// <summary>
    /// Whether the bones move in every frame, even while no camera shows them. Otherwise they take a new pose only now and then
    /// as long as nobody looks. States, calls and <see cref="Posed"/> come in every frame all the same.
    /// </summary>
    public bool IsAlwaysPosed { get; set; } = true;

    private bool IsToBePosed()
    {
        if (!IsAlwaysPosed && framesToPose > 0 && !IsSeen())
        {
            framesToPose--;
            return false;
        }
        // Those who came together don't all move in the same frame.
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
