namespace Varno.Content.Mobs;

/// <summary>The Mole Brother with the gun. He is left-handed.</summary>
public class EM102_Controller : Em001Controller
{
    public EM102_Controller() => IsMirrored = true;
}
