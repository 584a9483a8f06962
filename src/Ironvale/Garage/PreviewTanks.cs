using Ironvale.Combat.Rendering;
using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage;

/// <summary>
/// The live pictures of vehicles in menus. Each has a key that begins with that of its panel, so that the panel can find, change
/// and remove its own pictures.
/// </summary>
public sealed class PreviewTanks
{
    private static readonly OrderedDictionary<string, PreviewTanks> s_TankPreviewList = [];

    static PreviewTanks() => GameLoop.Resetting += s_TankPreviewList.Clear;

    private PreviewTanks(MeshPreviewRotator rotator, RenderTextureConsumer consumer)
    {
        tankRotatorPreview = rotator;
        renderTextureConsumer = consumer;
    }

    /// <summary>The object with the vehicle, its stand and its camera.</summary>
    public SceneObject tankPreview => tankRotatorPreview.Object.Root;

    public MeshPreviewRotator tankRotatorPreview { get; }

    public RenderTextureConsumer renderTextureConsumer { get; }

    public static PreviewTanks? GetPreviewTanks(string key, string vehicleKey) =>
        s_TankPreviewList.GetValueOrDefault(key + vehicleKey);

    /// <summary>Shows the vehicle of a cell in the cell's picture.</summary>
    public static PreviewTanks AddTankPreview(
        string key, Template rig, UITankSelection cell, bool fitsCamera, string? decal, string? skin, float durability)
    {
        var definition = TankLibrary.GetTankDataForId(cell.tankID);
        return AddTankPreview(key, definition.id, definition, rig, cell.RawImage, fitsCamera, decal, skin, durability);
    }

    /// <param name="key">The key of the panel.</param>
    /// <param name="vehicleKey">The key of this picture within the panel.</param>
    /// <param name="definition">The vehicle to show.</param>
    /// <param name="rig">The template with the stand, the camera and a <see cref="MeshPreviewRotator"/>.</param>
    /// <param name="image">The picture in which the vehicle is seen.</param>
    /// <param name="fitsCamera">Whether the camera adapts to the vehicle's size.</param>
    /// <param name="decal">The vehicle's decals, separated by semicolons.</param>
    /// <param name="skin">The vehicle's paint scheme.</param>
    /// <param name="durability">The durability, from 0 to 100.</param>
    public static PreviewTanks AddTankPreview(
        string key, string vehicleKey, TankTypeDefinition definition, Template rig, Image image, bool fitsCamera,
        string? decal, string? skin, float durability)
    {
        var consumer = image.Object.Add(new RenderTextureConsumer { Image = image });
        var rotator = MeshPreviewRotator.GeneratePreview(rig, null, consumer, fitsCamera);
        var preview = new PreviewTanks(rotator, consumer);
        preview.tankPreview.SurviveSceneLoads();
        preview.ShowVehicle(definition);
        ApplyDecal(decal, skin, durability, preview);
        s_TankPreviewList[key + vehicleKey] = preview;
        return preview;
    }

    /// <summary>
    /// Removes the pictures whose keys begin with a prefix. A picture whose key is shorter than the prefix is removed if the
    /// prefix begins with it.
    /// </summary>
    public static void DestroyTankPreview(string prefix)
    {
        for (var i = s_TankPreviewList.Count - 1; i >= 0; i--)
        {
            var (key, preview) = s_TankPreviewList.GetAt(i);
            if (!key.CustomStartsWith(prefix) && !prefix.CustomStartsWith(key))
                continue;
            s_TankPreviewList.RemoveAt(i);
            if (preview.renderTextureConsumer.IsAlive())
                preview.renderTextureConsumer.Destroy();
            if (preview.tankRotatorPreview.IsAlive())
                preview.tankPreview.Destroy();
        }
    }

    /// <summary>Shows another vehicle in the colour that it has in menus. If it is the present one, its model stays.</summary>
    public void ShowVehicle(TankTypeDefinition definition)
    {
        tankRotatorPreview.ChangeModel(definition.displayPrefab);
        if (tankRotatorPreview.render is { } model)
            PreviewPaint.Paint(model.Object, PreviewPaint.Of(definition.id));
    }

    /// <summary>Gives the vehicle its decals, wear and paint scheme.</summary>
    public static void ApplyDecal(string? decal, string? skin, float durability, PreviewTanks preview)
    {
        if (preview.tankRotatorPreview.render?.Object.Get<ApplyDecal>() is not { } look)
            return;
        look.applyDecal(decal);
        look.durability(durability);
        look.applySkinComo(skin ?? "");
    }
}
