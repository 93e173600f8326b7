namespace Varno.Content.Mobs;

/// <summary>Shoots from where it sticks, and never lets go.</summary>
public class ButtonLimpet : HookGecko
{
    public ButtonLimpet() => DisToCloseAtk = 0;

    public override void SetFloatParameter(float value) { }
}
