namespace Varno.Game;

/// <summary>A few words beside whatever they explain.</summary>
public class PopupDescUI : VarnoUIBase
{
    public static readonly ScreenId<PopupDescUI> Id = new("UI_PopupDesc");

    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textDesc = null!;

    public void Setup(float position_x, float position_y, string p_title, string p_desc)
    {
        Transform.Position = new(position_x, position_y, 0);
        (textTitle.Value, textDesc.Value) = (p_title, p_desc);
    }
}
