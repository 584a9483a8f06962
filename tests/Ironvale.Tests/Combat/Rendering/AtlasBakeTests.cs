/*
 * Tests the parts that deal with a texture atlas: finding a region by material or by name,
 * collecting templates into batches, restoring texture coordinates and linking decals to pictures.
 * The first test uses the shared bake, which maps two old materials to regions of one combined
 * material. The others build their own small scenes. Names that can't be found are expected as
 * entries in Complaints, not as exceptions.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Tests.Combat.Rendering;

public class AtlasBakeTests : GameTest
{
    private static readonly Rect Quarter = new(0.5f, 0, 0.5f, 0.5f);

    private readonly Material old = new("old");
    private readonly AtlasBake bake;

    /// <summary>
    /// The bake is made here because a field initializer can't refer to old, another instance
    /// field. The tank comes second, so taking the first entry for it would give the wrong region.
    /// </summary>
    public AtlasBakeTests() => bake = new AtlasBake("bake", [new Material("all")],
    [
        new(new Material("other"), "Tree", Rect.One),
        new(old, "Tank", Quarter),
    ]);

    [Fact]
    public void Shadows_and_images_find_their_part_of_the_combined_texture()
    {
        var shadow = new SceneObject("shadow").Add(new BlobShadow { Material = old });
        // A shadow is matched by the material that it has at this moment, so the material must be
        // set before this component is added.
        shadow.Object.Add(new ApplyMBMaterial { bake = bake });
        Assert.Equal((bake.Combined[0], Quarter), (shadow.Material, shadow.Region));

        var image = new SceneObject("image").Add(new Image { Sprite = new Texture("all", 8, 8, static _ => { }) });
        var part = image.Object.Add(new ApplyMBUVImage { bake = bake, srcObjName = "Tank" });
        Assert.Equal(Quarter, image.Sprite!.Region);
        // Setting the name applies the new region at once. The tree's region must be the whole
        // texture again, not the whole of the tank's quarter.
        part.srcObjName = "Tree";
        Assert.Equal(Rect.One, image.Sprite!.Region);
        part.srcObjName = "Boat";
        Assert.Equal("ApplyMBMaterial: Not found srcObjName Boat in bake", Assert.Single(Complaints));
    }

    [Fact]
    public void Batches_keep_the_templates_that_can_get_decals()
    {
        // The decal component sits on a child, so a search of the template's root alone would miss
        // it.
        var tank = new Template("atlas tank", static one => new SceneObject("hull", one).Add<ApplyDecal>());
        var tree = new Template("atlas tree", static _ => { });
        var whole = new SceneObject("batches").Add(new AtlasBatch { Rows = [tree, null, tank] });
        var trees = whole.Object.Add(new AtlasBatch { Rows = [tree] });
        var maker = new SceneObject("maker").Add(new GenerateMB { m_MBPrefabBaker = [whole, trees] });
        Assert.Equal([tree, null, tank, tree], maker.GetListPrefabs());
        // The plain list keeps gaps and repetitions, while the batches drop the null. With decals
        // only, the second batch would be empty and is left out.
        Assert.Equal([[tree, tank], [tree]], maker.GenerateBatchPrefabBaker(pDecalOnly: false).Select(static made => made.Rows));
        Assert.Equal([tank], Assert.Single(maker.GenerateBatchPrefabBaker(pDecalOnly: true)).Rows);
    }

    [Fact]
    public void A_model_gets_its_first_texture_coordinates_back()
    {
        var mesh = new Mesh("sheet", new Vector3[1], new Vector3[1], new Rgba[1], [new Vector2(0.25f, 0.5f)]);
        var model = new SceneObject("model");
        new SceneObject("part", model).Add(new MeshRenderer { Mesh = mesh });
        var store = model.Add<SelectTextureMB>();
        // The coordinates change before the explicit store. Restoring can give (0.25, 0.5) only if
        // the earlier ones were kept and the later store didn't replace them.
        mesh.TextureCoordinates![0] = Vector2.One;
        store.storeOriginalUV();
        store.restoreOriginalUVS();
        Assert.Equal(new Vector2(0.25f, 0.5f), mesh.TextureCoordinates[0]);
        // Without a mesh below it there is nothing to restore, which is an error and not a silent
        // success.
        var empty = new SceneObject("empty").Add<SelectTextureMB>();
        Assert.Throws<InvalidOperationException>(empty.restoreOriginalUVS);
    }

    [Fact]
    public void A_decal_finds_its_picture_by_name_after_the_atlas_has_changed()
    {
        var atlas = new TextureAtlas("pictures", 8, ("flag", static _ => { }), ("cracks", static _ => { }));
        var decal = new SceneObject("decal").Add(new Decal { Atlas = atlas });
        new SceneObject("links").Add(new CopyMBAttlasToStampwell
        {
            m_decal_cracks = new("cracks", decal),
            m_decal_grunge = new("dirt", decal),
        });
        // Pictures count from 0, so "cracks" is 1. The unknown "dirt" is linked to the same decal
        // and must not disturb that.
        Assert.Equal(1, decal.Region);
        Assert.Equal("Not Found decal dirt", Assert.Single(Complaints));
    }
}
