namespace Varno.Content.Mobs;

/// <summary>Shoots from where it sticks, and never lets go.</summary>
public class ButtonLimpet : HookGecko
{
    protected override float LetsGo => 0;
}
