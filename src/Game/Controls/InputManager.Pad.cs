namespace Varno.Game.Controls;

/// <summary>Where the pad comes from, and where it goes.</summary>
public sealed partial class InputManager
{
    private const string PadBundle = "prefab/virtualpadsystem", PadAsset = "VirtualPadSystem";

    public VirtualButton? GetVirtualButton(ButtonId id) => VirtualPadSystem?.GetButton(id);

    /// <summary>Shows the pad as the player wants it, or, while a lesson lights one of its buttons, so that everybody sees what to press.</summary>
    public void ShowPad(bool teaches = false)
    {
        Setting setting = Save.Setting;
        UIManager.Instance.JoystickPanelParent.SceneObject.GetOrAdd<CanvasGroup>().Alpha = teaches ? 1 : 1 - setting.UITrans;
        VirtualPadSystem?.EnableButtonTips(teaches || setting.ButtonTip != 0);
    }

    /// <summary>Brings a pad onto the screen: the battle's own, or one to be arranged.</summary>
    public void LoadVirtualPad(int type, bool p_editorMode, CallbackObj? getVpsCallback)
    {
        RectTransform panel = UIManager.Instance.JoystickPanelParent;
        ShowPad();
        // The script of another stage may have hidden it.
        panel.SceneObject.IsOn = true;
        if (!p_editorMode && VirtualPadSystem is not null) return;
        string number = type == 0 ? "" : type.ToString(System.Globalization.CultureInfo.InvariantCulture);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(PadBundle + number, PadAsset + number, template =>
        {
            if ((template ?? Layouts.Find(PadAsset + number)) is not { } found)
            {
                Log.Error("there is no pad " + PadAsset + number);
                return;
            }
            // Two may have been on their way.
            if (!p_editorMode && VirtualPadSystem is not null) return;
            SceneObject made = found.Copy(panel);
            made.Name = PadAsset;
            made.Transform.SiblingIndex = 0;
            VirtualPadSystem pad = made.GetOrAdd<VirtualPadSystem>();
            pad.InitializeVirtualPad(p_editorMode);
            if (!p_editorMode)
            {
                VirtualPadSystem = pad;
                ShowPad();
                currentInputInfo = InputStorage.Instance.GetInputInfo(LocalPlayer);
                UpdateManager.Instance.AddUpdate(this);
            }
            getVpsCallback?.Invoke(pad);
        });
    }

    /// <summary>Takes the battle's pad away and lets go of what it held.</summary>
    public void DestroyVirtualPad()
    {
        UpdateManager.Instance.RemoveUpdate(this);
        VirtualPadSystem?.DestroyVirtualPad();
        (VirtualPadSystem, currentInputInfo) = (null, null);
        TouchChain.Clear();
        Array.Clear(_struck);
        InputStorage.Instance.ResetPlayerInput(LocalPlayer);
    }

    /// <summary>Brings the battle's pad in line with the saved layout.</summary>
    public void InitializeVirtualPad()
    {
        if (VirtualPadSystem is not { } pad) return;
        UpdateMapping();
        pad.InitializeVirtualPad(false);
    }
}
