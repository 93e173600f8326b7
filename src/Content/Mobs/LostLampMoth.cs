namespace Varno.Content.Mobs;

/// <summary>A Lamp Moth that comes through a lit window which wasn't there before.</summary>
public class LostLampMoth : LampMoth
{
    public LostLampMoth() => Entrance = (DoorOfLight, 1);
}
