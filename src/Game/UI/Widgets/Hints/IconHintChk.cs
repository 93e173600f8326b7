namespace Varno.Game;

/// <summary>The red mark on a way to a feature: it shows while something waits there.</summary>
public class IconHintChk : Component
{
    public enum HINT_TYPE
    {
        MAIL, RESEARCH, MISSION, FRIEND, PVP_REWARD, GUIDE, OPERATION_EVENT, CHARACTER, GALLERY, EQUIP, CHIP, WEAPON, FSSKILL, RESEARCHALL, ALL,
    }

    [TemplateField] public HINT_TYPE hintType = HINT_TYPE.ALL;

    protected override void OnEnabled()
    {
        SceneObject.Get<Image>()!.Color = Color.Clear;
        Later.Call();
    }
}
