using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Scenery;

/// <summary>
/// Shows one frame of an animation on a mesh; other code chooses the frame. The frames are squares in rows on one texture. The
/// mesh's texture coordinates refer to a single frame: from 0 to 1 they span all of it.
/// </summary>
public sealed class AnimatedMaterial : Component
{
    private int lastFrame = -1;
    private Mesh? tempMesh;

    /// <summary>The frame to show; the fraction is ignored.</summary>
    public float frameFloat { get; set; }

    public Mesh mesh { get; set; } = null!;

    /// <summary>The width of the texture in pixels.</summary>
    public float imageSize { get; set; } = -1;

    /// <summary>The width of each frame in pixels.</summary>
    public float frameSize { get; set; } = -1;

    /// <summary>Pixels between the frames and around them.</summary>
    public float framePadding { get; set; } = -1;

    public bool hasValidImageInfo => imageSize > 0 && frameSize > 0 && framePadding >= 0 && framesPerRow > 0;

    public int frame => (int)frameFloat;

    public int framesPerRow => (int)(imageSize / (frameSize + framePadding));

    /// <summary>Returns the top left corner of a frame in texture coordinates.</summary>
    public Vector2 offsetVector(int frame) => new(Offset(frame % framesPerRow), Offset(frame / framesPerRow));

    protected override void OnFirstFrame()
    {
        if (!hasValidImageInfo)
            Log.Error($"Animated material {Name} needs image info to work correctly.");
    }

    protected override void OnFrame()
    {
        if (frame == lastFrame || frame < 0 || !hasValidImageInfo)
            return;
        lastFrame = frame;
        setUvs(new Vector2(frameSize / imageSize), offsetVector(frame));
    }

    private float Offset(int number) => (frameSize * number + framePadding * (number + 1)) / imageSize;

    private void setUvs(Vector2 mult, Vector2 offset)
    {
        if (mesh.TextureCoordinates is not { } whole)
            return;
        if (tempMesh is null)
        {
            tempMesh = mesh.Copy();
            Object.Require<MeshRenderer>().Mesh = tempMesh;
        }
        for (var i = 0; i < whole.Length; i++)
            tempMesh.TextureCoordinates![i] = offset + mult * whole[i];
        tempMesh.Change();
    }
}
