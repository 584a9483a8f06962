global using Ironvale.Engine.Objects;
global using Ironvale.Engine.Platform;
global using Ironvale.MasterServer.Core;
