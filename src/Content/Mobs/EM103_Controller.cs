namespace Varno.Content.Mobs;

/// <summary>A Barrel Boar from the other bank: left-handed.</summary>
public class EM103_Controller : EM020_Controller
{
    public EM103_Controller() => IsMirrored = true;
}
