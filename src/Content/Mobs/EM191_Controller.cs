namespace Varno.Content.Mobs;

/// <summary>A later ant that goes off as soon as a hero is near.</summary>
public class EM191_Controller : EM190_Controller
{
    public EM191_Controller() => (Fuse, Breaks) = (1.5f, false);
}
