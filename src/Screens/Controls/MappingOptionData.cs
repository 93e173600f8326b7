using Varno.Game.Controls;

namespace Varno.Screens.Controls;

/// <summary>A row of the key page: an action, its key and its gamepad button.</summary>
public sealed class MappingOptionData : Component
{
    [TemplateField] public ButtonId buttonID;
    [Bound] private Text textName = null!, textKeyboard = null!, textGamepad = null!;
    [Bound] private Image imageGamepad = null!;

    protected override void OnCreated() => textName.Key = "KEYCONFIG_" + buttonID;

    public void UpdateKeyContent()
    {
        textKeyboard.Value = KeyInput.TextOf(InputManager.ButtonNames[(int)buttonID], false);
        InputManager.Instance.ShowGamepadButton(buttonID, textGamepad, imageGamepad);
    }

    /// <summary>The field of the keyboard or of the gamepad.</summary>
    public Transform Field(bool gamepad) => (gamepad ? textGamepad : textKeyboard).Transform.Parent!;

    public void ChooseKey() => SceneObject.GetAbove<GameInputEditor>()?.OnSetKeyForKeyboard(buttonID);
    public void ChooseButton() => SceneObject.GetAbove<GameInputEditor>()?.OnSetKeyForGamepad(buttonID);
}
