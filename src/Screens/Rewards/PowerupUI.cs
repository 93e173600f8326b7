namespace Varno.Screens.Rewards;

/// <summary>A new highest battle power: its digits roll, stand still, and the band goes by itself. Presses go through it.</summary>
public sealed class PowerupUI : VarnoUIBase, IPowerUpScreen
{
    private const float RollTime = 0.5f, StayTime = 1.1f;

    /// <summary>The digits of the total, the highest first.</summary>
    [Bound] private Text[] LBnb = [];
    [Bound] private Text textGain = null!;
    [Bound] private SceneObject gain = null!;

    private bool _isRolling;

    public void Play(int power, int rise)
    {
        Group.BlocksRaycasts = false;
        gain.IsOn = false;
        _isRolling = true;
        UIManager screens = UIManager.Instance;
        if ((!screens.IsLoading || screens.ForcePowerUPSE) && VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP)
        {
            PlayUISE(SystemSE.GLOW);
            screens.ForcePowerUPSE = false;
        }
        StartRoutine(Show(power, rise));
    }

    private IEnumerator<Wait?> Show(int power, int rise)
    {
        // After a stage it comes behind the loading page.
        while (UIManager.Instance.IsLoading) yield return null;
        yield return Wait.RealSeconds(RollTime);
        _isRolling = false;
        SetCurrentPower(power);
        textGain.Value = "+" + rise.Grouped();
        gain.IsOn = true;
        yield return Wait.RealSeconds(StayTime);
        while (IsLock) yield return null;
        CloseUIBase();
    }

    protected override void OnFrame()
    {
        if (!_isRolling) return;
        foreach (Text digit in LBnb) digit.Value = Digit(LooseRandom.Range(0, 10));
    }

    /// <summary>A total with more digits than there are places shows as the most that fits.</summary>
    private void SetCurrentPower(int power)
    {
        for (int i = LBnb.Length - 1, rest = Math.Min(power, (int)Math.Pow(10, LBnb.Length) - 1); i >= 0; i--, rest /= 10) LBnb[i].Value = Digit(rest % 10);
    }

    private static string Digit(int digit) => ((char)('0' + digit)).ToString();
}
