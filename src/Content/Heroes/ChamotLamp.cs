namespace Varno.Content.Heroes;

/// <summary>The lid flies off the pipe. Hot chestnuts leave his knee and look for somebody.</summary>
public class ChamotLamp : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0, 0.5f, 0.4f, 0.9f, 1.6f);
        Calls(1, 0.05f, 0.5f, 0.4f, 0.6f, 0.7f).Aims();
    }
}
