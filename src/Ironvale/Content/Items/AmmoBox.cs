/*
 * Builds the look of the ammunition item: ItemStand.Build receives a colour and a callback that
 * puts the crate's mesh on the body. BuildMesh draws everything into one mesh, from the crate
 * upwards, with the crate's underside at height 0.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>An open crate with two shells, and a green cross between them, because the item also repairs.</summary>
public static class AmmoBox
{
    public static readonly Template Model = new("AmmoBox", static model =>
    {
        model.Add<AmmoBoxRender>();
        ItemStand.Build(model, Color.FromRgb(0xFFB84D), static body => body.Add(new MeshRenderer { Mesh = Template.Share(BuildMesh) }));
    });

    private static Mesh BuildMesh()
    {
        var b = new MeshBuilder().Plain(0x7F8C4C).Box(new(0, 0.26f, 0), new(1.15f, 0.52f, 0.8f), 0.05f);
        b.Plain(0x5C6638).BothSides(side => side.Box(new(0.4f, 0.26f, 0), new(0.1f, 0.56f, 0.84f), 0.02f));
        // This dark plate rises 0.02 above the crate's top and passes for its open inside.
        b.Plain(0x3A3F2A).Box(new(0, 0.52f, 0), new(0.98f, 0.04f, 0.64f), 0.01f);
        b.Plain(0xF0E2B8).Box(new(0, 0.26f, 0.4f), new(0.34f, 0.2f, 0.03f), 0.01f);
        // The open lid, behind the shells.
        b.Plain(0x93A05A).Placed(Matrix4x4.CreateRotationX(-0.35f) * Matrix4x4.CreateTranslation(0, 0.52f, -0.4f))
            .Box(new(0, 0.36f, 0), new(1.15f, 0.72f, 0.08f), 0.03f);
        // Ends the lid's placement, which tilts about the lid's lower edge before moving it to the
        // crate's back edge. Without this, the shells and the cross would be tilted too.
        b.Home();
        b.BothSides(static side => side
            .Plain(0xD9A441).Cylinder(new(0.42f, 0.4f, 0.04f), new(0.42f, 0.84f, 0.04f), 0.125f, sides: 8, bevel: 0.02f)
            .Plain(0xC8402E).Turned(
                new(0.42f, 0.83f, 0.04f), new(0.42f, 2, 0.04f), 8, new(0, 0.115f), new(0.14f, 0.1f), new(0.28f, 0.03f)));
        // The upright reaches from 0.57 to 1.47, well above the shell tips at 1.11.
        return b.Plain(0x4FD65A).Box(new(0, 1.02f, 0.04f), new(0.24f, 0.9f, 0.24f), 0.03f)
            .Box(new(0, 1.1f, 0.04f), new(0.74f, 0.24f, 0.24f), 0.03f)
            .Build("ammunition box");
    }
}
