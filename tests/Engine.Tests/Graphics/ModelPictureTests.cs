/*
 * Checks the small picture that ModelPicture makes of a template. The template holds three boxes,
 * and the test looks for their colours among the pixels: paint red, blue or green.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class ModelPictureTests : World
{
    [Fact]
    public void A_picture_shows_what_is_in_front_in_the_model_s_paint()
    {
        var model = new Template($"model {Guid.NewGuid()}", static model =>
        {
            Add(model, "front", new MeshBuilder().Painted(), new Vector3(0, 0, 1));
            // Half a unit lower than the front box, so that a strip of blue can stick out below
            // it.
            Add(model, "behind", new MeshBuilder().Plain(0x0000FF), new Vector3(0, -0.5f, -0.5f));
            Add(model, "hidden", new MeshBuilder().Plain(0x00FF00), new Vector3(0, 1, 2)).Active = false;
        });
        var picture = ModelPicture.Make(model, new Color(1, 0, 0), side: 32).Picture;
        // Gives the default pixel where nothing matches, so comparing with default tells found
        // from not found.
        Rgba Strongest(Func<Rgba, bool> isMeant) => picture.Pixels.FirstOrDefault(isMeant);
        Assert.Equal(0, picture[0, 0].A);
        Assert.True(picture[16, 20] is { A: 255, R: > 60, G: 0, B: 0 });
        Assert.NotEqual(default, Strongest(static pixel => pixel.B > pixel.R));
        Assert.Equal(default, Strongest(static pixel => pixel.G > pixel.R && pixel.G > pixel.B));
    }

    private static SceneObject Add(SceneObject model, string name, MeshBuilder builder, Vector3 at)
    {
        var part = new SceneObject(name, model) { LocalPosition = at };
        part.Add(new MeshRenderer { Mesh = builder.Box(default, Vector3.One, 0).Build(name) });
        return part;
    }
}
