/*
 * Models the shield as two plates of the same outline, a plain rim and a smaller glowing field,
 * which ItemStand places on the pick-up's stand. Both builders get their outline from Add, so a
 * change there alters both plates.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>The model of the shield pick-up: a knight's shield with a shining centre.</summary>
public static class ShieldEmblem
{
    private static readonly Material Shining = new("shining field") { Emission = 0.6f };

    public static readonly Template Model = new("ShieldEmblem", static model =>
    {
        model.Add<BaseRender>();
        ItemStand.Build(model, Color.FromRgb(0x5AC8FF), static body =>
        {
            body.Add(new MeshRenderer { Mesh = Template.Share(BuildRim) });
            // The field needs its own object and renderer, since its material glows and the rim's
            // doesn't.
            new SceneObject("Field", body).Add(new MeshRenderer { Mesh = Template.Share(BuildField), Material = Shining });
        });
    });

    private static Mesh BuildRim() => Add(new MeshBuilder().Plain(0xDCE3E8), 0.16f, 1).Build("shield rim");

    private static Mesh BuildField()
    {
        // Smaller than the rim but thicker, 0.22 against 0.16, so that the rim doesn't hide it.
        var b = Add(new MeshBuilder().Plain(0x2E9BE0), 0.22f, 0.8f);
        // A boss, and not a cross, because the item doesn't repair.
        return b.Plain(0xE9F8FF).Ball(new(0, 0.76f, 0), 0.22f).Build("shield field");
    }

    /// <summary>
    /// The size scales the eight corners but not the centre, so both plates stay concentric.
    /// </summary>
    private static MeshBuilder Add(MeshBuilder b, float width, float size) =>
        b.Extrude(
            new(0, 0.72f, 0), width, 0.04f, new Vector2(-0.52f, 0.5f) * size, new Vector2(0, 0.6f) * size,
            new Vector2(0.52f, 0.5f) * size, new Vector2(0.5f, -0.05f) * size, new Vector2(0.3f, -0.42f) * size,
            new Vector2(0, -0.66f) * size, new Vector2(-0.3f, -0.42f) * size, new Vector2(-0.5f, -0.05f) * size);
}
