using Ironvale.Combat.Rendering;
using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage;

/// <summary>
/// Live pictures of vehicles, for menus. Each is kept under a key that begins with its screen's, so that a screen can find its
/// own ones again, paint them anew and remove them all.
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

    /// <summary>The whole rig.</summary>
    public SceneObject tankPreview => tankRotatorPreview.Object.Root;

    public MeshPreviewRotator tankRotatorPreview { get; }

    public RenderTextureConsumer renderTextureConsumer { get; }

    public static PreviewTanks? GetPreviewTanks(string key, string vehicleKey) =>
        s_TankPreviewList.GetValueOrDefault(key + vehicleKey);

    /// <summary>Shows a cell's vehicle in the cell's picture.</summary>
    public static PreviewTanks AddTankPreview(
        string key, Template rig, UITankSelection cell, bool fitsCamera, string? decal, string? skin, float durability)
    {
        var definition = TankLibrary.GetTankDataForId(cell.tankID);
        return AddTankPreview(key, definition.id, definition, rig, cell.RawImage, fitsCamera, decal, skin, durability);
    }

    /// <param name="key">The screen's.</param>
    /// <param name="vehicleKey">Tells the screen's previews apart.</param>
    /// <param name="definition">The vehicle.</param>
    /// <param name="rig">What it stands on and who looks at it; carries a <see cref="MeshPreviewRotator"/>.</param>
    /// <param name="image">Where it is seen.</param>
    /// <param name="fitsCamera">Whether the vehicle always fills the picture.</param>
    /// <param name="decal">With semicolons between.</param>
    /// <param name="skin">Its camouflage.</param>
    /// <param name="durability">From 0 to 100.</param>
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

    /// <summary>Removes every preview whose key begins like that.</summary>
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

    /// <summary>Shows a vehicle in its own paint. The same one stays as it is.</summary>
    public void ShowVehicle(TankTypeDefinition definition)
    {
        tankRotatorPreview.ChangeModel(definition.displayPrefab);
        if (tankRotatorPreview.render is { } model)
            PreviewPaint.Paint(model.Object, PreviewPaint.Of(definition.id));
    }

    /// <summary>Gives the shown vehicle its stickers, wear and camouflage.</summary>
    public static void ApplyDecal(string? decal, string? skin, float durability, PreviewTanks preview)
    {
        if (preview.tankRotatorPreview.render?.Object.Get<ApplyDecal>() is not { } look)
            return;
        look.applyDecal(decal);
        look.durability(durability);
        look.applySkinComo(skin ?? "");
    }
}
