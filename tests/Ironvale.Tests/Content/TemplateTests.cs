using Ironvale.Content;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Tests.Content;

public class TemplateTests : GameTest
{
    /// <summary>
    /// Meshes and pictures take far longer to make than objects, and the screen draws those that have the same ones faster.
    /// </summary>
    [Fact]
    public void All_instances_of_a_template_have_the_same_meshes_materials_and_pictures() => Assert.All(
        GameTemplates.All, static kind => Assert.Equal(LooksOf(kind.Make(activate: false)), LooksOf(kind.Make(activate: false))));

    private static IEnumerable<(object?, object?)> LooksOf(SceneObject made) =>
        made.GetAllInTree<Component>(includeInactive: true).Select(static part => part switch
        {
            MeshRenderer shape => (shape.Mesh, shape.Material),
            Image image => (image.Texture, null),
            GroundMark mark => (mark.Texture, null),
            _ => ((object?)null, (object?)null),
        });
}
