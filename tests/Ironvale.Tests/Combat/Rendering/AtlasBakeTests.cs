using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Tests.Combat.Rendering;

public class AtlasBakeTests : GameTest
{
    private static readonly Rect Quarter = new(0.5f, 0, 0.5f, 0.5f);

    private readonly Material old = new("old");
    private readonly AtlasBake bake;

    public AtlasBakeTests() => bake = new AtlasBake("bake", [new Material("all")],
    [
        new(new Material("other"), "Tree", Rect.One),
        new(old, "Tank", Quarter),
    ]);

    [Fact]
    public void Shadows_and_images_find_their_part_of_the_combined_texture()
    {
        var shadow = new SceneObject("shadow").Add(new BlobShadow { Material = old });
        shadow.Object.Add(new ApplyMBMaterial { bake = bake });
        Assert.Equal((bake.Combined[0], Quarter), (shadow.Material, shadow.Region));

        var image = new SceneObject("image").Add(new Image { Sprite = new Texture("all", 8, 8, static _ => { }) });
        var part = image.Object.Add(new ApplyMBUVImage { bake = bake, srcObjName = "Tank" });
        Assert.Equal(Quarter, image.Sprite!.Region);
        part.srcObjName = "Tree";
        Assert.Equal(Rect.One, image.Sprite!.Region);
        part.srcObjName = "Boat";
        Assert.Equal("ApplyMBMaterial: Not found srcObjName Boat in bake", Assert.Single(Complaints));
    }
}
