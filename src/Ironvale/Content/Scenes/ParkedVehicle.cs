using Ironvale.Combat.Rendering;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Scenes;

/// <summary>
/// A parked vehicle whose turret looks around. It is either a vehicle of the catalogue or the player's own one with its paint,
/// stickers and wear. The player's own vehicle is updated as soon as the player chooses another vehicle, paint or sticker.
/// </summary>
internal sealed class ParkedVehicle : Component
{
    private SceneObject? shown;
    private ApplyDecal? surface;
    private (string Id, string Skin, string Decals) look;

    public Color Paint { get; set; }

    /// <summary>The vehicle's id in the catalogue, or empty for the player's own one.</summary>
    public string Vehicle { get; set; } = "";

    protected override void OnFrame()
    {
        var now = (Id: Vehicle, "", "");
        if (now.Id.Length == 0 && PlayerDataManager.Instance is { SelectedTank: { Length: > 0 } own } player)
            now = (own, player.SelectedSkin(own), player.SelectedDecal(own, pPatentDecal: false));
        if (shown is null || now != look)
        {
            look = now;
            Show(TankLibrary.InstanceExists ? TankLibrary.GetTankDataForId(look.Id).displayPrefab ?? Badger.Model : Badger.Model);
        }
        if (Vehicle.Length == 0 && look.Id.Length > 0)
            surface!.durability(PlayerDataManager.Instance!.SelectedDurabilit(look.Id));
    }

    private void Show(Template model)
    {
        shown?.Destroy();
        shown = model.Place(Position, Rotation, Object);
        foreach (var part in shown.GetAllInTree<MeshRenderer>(includeInactive: true))
        {
            part.Paint = Vehicle.Length == 0 ? PlayerPalette.Blue : Paint;
            part.Object.Layer = Object.Layer;
        }
        surface = shown.Require<ApplyDecal>();
        surface.applySkinComo(look.Skin);
        surface.applyDecal(look.Decals);
        if (shown.Require<LandVehicleRender>().m_Turrent is { } turret)
            LookAbout(turret);
    }

    /// <summary>Turns the turret to and fro, with pauses that differ between vehicles.</summary>
    private void LookAbout(SceneObject turret)
    {
        var pause = 1.5f + MathF.Abs(Position.X) % 1.7f;
        Tween.Of(turret)
            .Turn(turret, Rotations.FromEuler(0, 35, 0), 3, Ease.InOut).Wait(pause)
            .Turn(turret, Rotations.FromEuler(0, -30, 0), 4, Ease.InOut).Wait(pause).Loop().Play();
    }
}
