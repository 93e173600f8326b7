namespace Varno.Content.Mobs;

/// <summary>A Samovar Sergeant who is late and takes the door of light.</summary>
public class LateSamovar : SamovarSergeant
{
    public LateSamovar() => Entrance = (DoorOfLight, 1);
}
