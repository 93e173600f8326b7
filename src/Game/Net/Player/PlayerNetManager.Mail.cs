namespace Varno.Game;

/// <summary>The calls of mail.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Asks whether there is mail; an empty entry in the list stands for it until it is fetched.</summary>
    public void RetrieveNewMailCountReq(Callback? p_cb = null) => Ask<RetrieveNewMailCountRes>(new RetrieveNewMailCountReq(), res =>
    {
        dicMail.Clear();
        if (res.Count > 0) dicMail[0] = new();
        p_cb.CheckTargetToInvoke();
    });
}
