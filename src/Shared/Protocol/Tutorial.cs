/*
 * Two requests that each send a single integer flag and fix their response type by generic
 * argument; one answer carries items.
 */
namespace Varno.Shared;

public class SetTutorialFlagReq : VarnoGameRequest<SetTutorialFlagRes>
{
    public int Flag;
}

public class SetTutorialFlagRes : VarnoGameResponse
{
    public int Flag;
}

public class RetrieveTutorialItemReq : VarnoGameRequest<RetrieveTutorialItemRes>
{
    public int Flag;
}

public class RetrieveTutorialItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}
