namespace Varno.Game;

/// <summary>The same, once for as long as the player types.</summary>
public sealed class VarnoInputTextSoundHelper : Component
{
    private bool canPlayClickInputSE = true;

    public void OnClickInputArea()
    {
        if (canPlayClickInputSE) AudioManager.Instance.PlaySystemSE(SystemSE.SELECT);
        canPlayClickInputSE = false;
    }

    public void OnEndEditInput() => canPlayClickInputSE = true;
}
