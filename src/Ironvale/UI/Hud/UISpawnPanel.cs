using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Fills the time until a destroyed tank comes back.</summary>
public sealed class UISpawnPanel : Component
{
    [NotAuthored] public TankManager? tankManager { get; set; }

    /// <summary>Seconds.</summary>
    [NotAuthored] public float TimeToSpawn { get; set; }

    /// <summary>Gets vehicle, decals, skin and durability.</summary>
    [NotAuthored] public Action<string, string, string, byte>? ActionToRespawn { get; set; }
}
